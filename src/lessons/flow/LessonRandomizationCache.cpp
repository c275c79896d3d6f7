#include "lessons/flow/LessonRandomizationCache.h"

#include <numeric>

#include "app-frame/selection/SemirandomSelector.h"
#include "literacy/curriculum/RandomizedLevel.h"
#include "progress/SessionData.h"

namespace Tandrel::Lessons::LessonRandomizationCache {

static const AssetOf<HistoryQueueSelectionBuilder> noneOfTheLatest("Lesson Step Selection", [](auto& rule) {
  rule.usedQueueSize = 3;
});
static const AssetOf<RuntimeCacheStorage> latestChoices("Lesson Step Selections");

void Initialize() { RandomizedLevel::Subscribe(ObtainRandomIndices); }

std::vector<int> ObtainRandomIndices(int hash, const RandomizedLesson& lesson, int useIndex) {
  const auto& matrices = lessonSessionData->loadedSession().randomizedLessonMatrixDirectory;
  if (!matrices.Has(hash)) lessonSessionData->SaveRandomLessonMatrix(hash, GenerateRandomMatrix(lesson));
  return ItemAt(matrices.At(hash), useIndex);
}

LessonProgress::Session::Matrix GenerateRandomMatrix(const RandomizedLesson& lesson) {
  const SemirandomSelector semirandom{noneOfTheLatest, latestChoices};
  LessonProgress::Session::Matrix matrix(size_t(lesson.totalUseCount()));
  for (const int size : lesson.selectionSizes()) {
    std::vector<int> candidates(size);
    std::iota(candidates.begin(), candidates.end(), 0);
    latestChoices->Clear();  // steps with as many choices would share one order, and so always meet alike
    for (std::vector<int>& row : matrix) row.push_back(size < 2 ? 0 : semirandom.SelectItem(candidates));
  }
  return matrix;
}

}  // namespace Tandrel::Lessons::LessonRandomizationCache
