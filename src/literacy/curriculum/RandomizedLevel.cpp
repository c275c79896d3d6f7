#include "literacy/curriculum/RandomizedLevel.h"

#include "engine/core/App.h"
#include "foundation/json/ContentRecord.h"

namespace TandrelDatabase {

namespace {

constexpr int endlessLessonCount = 999;

struct IndexSource {
  RandomizedLevel::ObtainRandomIndices provider;
};

std::vector<int> ObtainIndices(const RandomizedLesson& lesson, int levelNumber, int useIndex) {
  std::vector<int> indices(lesson.lessonSequence.size());
  if (const auto& provider = RunState<IndexSource>().provider) {
    indices = provider(lesson.GetHash(levelNumber), lesson, useIndex);
  }
  if (indices.size() == lesson.lessonSequence.size()) return indices;
  throw ArgumentError("Indeces size does not match lesson step selection size.");
}

}  // namespace

std::vector<int> RandomizedLesson::selectionSizes() const {
  std::vector<int> sizes;
  for (const LessonStepSelection& selection : lessonSequence) sizes.push_back(selection.size());
  return sizes;
}

int RandomizedLesson::GetHash(int levelNumber) const {
  uint32_t hash = uint32_t(stepCount());
  for (const int size : selectionSizes()) hash = hash * 314159u + uint32_t(size);
  hash -= 2087829359u * uint32_t(totalUseCount()) + 1521134295u * uint32_t(lessonNumber) + 1456360684u;
  return int(uint32_t(levelNumber) - 1521134295u * hash + 58379923u);
}

void RandomizedLevel::Subscribe(ObtainRandomIndices provider) {
  RunState<IndexSource>().provider = std::move(provider);
}

void RandomizedLesson::Describe(ContentRecord& record) {
  record("lesson_number", lessonNumber);
  record("lesson_sequence", lessonSequence);
  record(isEndless ? "max_use_count" : "regular_use_count", regularUseCount);
  if (!isEndless) record("grace_use_count", graceUseCount);
  const auto [least, most] = std::minmax(regularUseCount, graceUseCount);
  record.Check(least >= 0 && most < 1000, "A lesson is used up to 999 times");
  record.Check(!lessonSequence.empty(), "A lesson needs a step");
}

void RandomizedLevel::Describe(ContentRecord& record) {
  Level::Describe(record);
  record("lessons", _lessons, RandomizedLesson{.isEndless = isEndless()});
  record.Lenient("first_lesson_narration_override", _firstLessonNarrationOverride);
  if (!isEndless()) record("level_complete_condition", _levelCompleteCondition);
  record.Check(totalUseCount(), "A level needs a lesson");
}

int RandomizedLevel::totalUseCount() const {
  int count = 0;
  for (const RandomizedLesson& lesson : _lessons) count += lesson.totalUseCount();
  return count;
}

int RandomizedLevel::lessonCount() const { return isEndless() ? endlessLessonCount : totalUseCount(); }

RandomizedLevel::Use RandomizedLevel::FindUse(int lessonIndex) const {
  if (lessonIndex < 0 || (!isEndless() && lessonIndex >= lessonCount()))
    throw OutOfRangeError("Lesson index out of range!");
  int useIndex = lessonIndex % totalUseCount();
  const RandomizedLesson* lesson = _lessons.data();
  for (; useIndex >= lesson->totalUseCount(); ++lesson) useIndex -= lesson->totalUseCount();
  return {*lesson, useIndex};
}

Lesson RandomizedLevel::GetLesson(int lessonIndex) const {
  const auto [chosen, useIndex] = FindUse(lessonIndex);
  const std::vector<int> indices = ObtainIndices(chosen, levelNumber(), useIndex);
  Lesson lesson{chosen.lessonNumber, true, true};
  for (size_t i = 0; i < indices.size(); ++i) {
    lesson.steps.push_back(chosen.lessonSequence[i].CreateLessonStep(indices[i]));
  }
  if (lessonIndex == 0 && !lesson.steps.empty()) {
    if (auto* story = lesson.steps[0].As<NarrativeLessonStep>()) {
      story->contents = _firstLessonNarrationOverride;
    }
  }
  return lesson;
}

int RandomizedLevel::GetStepCountForLesson(int lessonIndex) const {
  return FindUse(lessonIndex).lesson.stepCount();
}

bool RandomizedLevel::HasFinishedRequiredLessons(int lessonIndex) const {
  return !isEndless() && lessonIndex >= _lessons[0].regularUseCount - 1;
}

bool RandomizedLevel::HasFinishedAllLessons(int lessonIndex) const {
  return !isEndless() && lessonIndex >= _lessons[0].totalUseCount() - 1;
}

bool RandomizedLevel::HasMetGraduationConditions(const GraduationConditionParameters& parameters) const {
  return !isEndless() && _levelCompleteCondition.HasMetCondition(parameters);
}

}  // namespace TandrelDatabase
