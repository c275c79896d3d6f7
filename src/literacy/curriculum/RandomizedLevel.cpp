#include "literacy/curriculum/RandomizedLevel.h"

#include "engine/core/App.h"

namespace TandrelDatabase {

namespace {

constexpr int endlessLessonCount = 999;
constexpr int mostUses = 999;

struct Chance {
  RandomizedLevel::ObtainRandomIndices provider;
};

std::vector<int> ObtainIndices(const RandomizedLesson& lesson, int levelNumber, int useIndex) {
  std::vector<int> indices(lesson.lessonSequence.size());
  if (const auto& provider = RunState<Chance>().provider) {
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
  RunState<Chance>().provider = std::move(provider);
}

RandomizedLevel::RandomizedLevel(const ContentNode& json, bool isEndless)
    : Level(json),
      _firstLessonNarrationOverride(Narrative::ReadContents(json["first_lesson_narration_override"])) {
  const char* useCountKey = isEndless ? "max_use_count" : "regular_use_count";
  json.Need("lessons").ForEach([&](const ContentNode& lesson) {
    _lessons.push_back({.lessonNumber = lesson["lesson_number"].integer(),
                        .lessonSequence = lesson.Need("lesson_sequence").list<LessonStepSelection>(),
                        .regularUseCount = lesson[useCountKey].integer(0, mostUses),
                        .graceUseCount = lesson["grace_use_count"].integer(0, mostUses)});
    _totalUseCount += _lessons.back().totalUseCount();
  });
  if (!_totalUseCount) json.Fail("A level needs a lesson");
  if (!isEndless) _levelCompleteCondition.emplace(json["level_complete_condition"]);
}

int RandomizedLevel::lessonCount() const {
  return _levelCompleteCondition ? _totalUseCount : endlessLessonCount;
}

const RandomizedLesson& RandomizedLevel::FindLesson(int& lessonIndex) const {
  if (lessonIndex < 0 || lessonIndex >= lessonCount()) throw OutOfRangeError("Lesson index out of range!");
  lessonIndex %= _totalUseCount;
  const RandomizedLesson* lesson = _lessons.data();
  for (; lessonIndex >= lesson->totalUseCount(); ++lesson) lessonIndex -= lesson->totalUseCount();
  return *lesson;
}

Lesson RandomizedLevel::GetLesson(int lessonIndex) const {
  int useIndex = lessonIndex;
  const RandomizedLesson& chosen = FindLesson(useIndex);
  const std::vector<int> indices = ObtainIndices(chosen, levelNumber, useIndex);
  Lesson lesson{chosen.lessonNumber, true, true};
  for (size_t i = 0; i < indices.size(); ++i) {
    lesson.steps.push_back(chosen.lessonSequence[i].choices.at(size_t(indices[i])));
  }
  if (lessonIndex == 0 && !_firstLessonNarrationOverride.empty() && !lesson.steps.empty()) {
    if (auto* story = lesson.steps[0].As<NarrativeLessonStep>())
      story->contents = _firstLessonNarrationOverride;
  }
  return lesson;
}

int RandomizedLevel::GetStepCountForLesson(int lessonIndex) const {
  return FindLesson(lessonIndex).stepCount();
}

bool RandomizedLevel::HasFinishedRequiredLessons(int lessonIndex) const {
  return _levelCompleteCondition && lessonIndex >= _lessons[0].regularUseCount - 1;
}

bool RandomizedLevel::HasFinishedAllLessons(int lessonIndex) const {
  return _levelCompleteCondition && lessonIndex >= _lessons[0].totalUseCount() - 1;
}

bool RandomizedLevel::HasMetGraduationConditions(const GraduationConditionParameters& parameters) const {
  return _levelCompleteCondition && _levelCompleteCondition->HasMetCondition(parameters);
}

}  // namespace TandrelDatabase
