#pragma once

#include <memory>

#include "literacy/curriculum/LessonStep.h"

namespace TandrelDatabase {

/// A lesson as it is played.
struct Lesson {
  int lessonNumber = 0;
  bool shouldUseDelayedLumaglyph = false, shouldUseLiteracyAdaptiveness = false;
  std::vector<LessonStep> steps;

  int stepCount() const { return int(steps.size()); }
  const LessonStep& GetLessonStep(int stepIndex) const;
};

/// A learner's best results in a level, from 0 to 1.
struct GraduationConditionParameters {
  float bestFastCorrectReadingRating = 0, bestDelayedLumaglyphRating = 0, bestLiteracyAdaptiveness = 0;
};

/// Lets a learner who does well enough leave a level before its last lesson.
struct LevelCompleteCondition {
  NESTED_NAMED_ENUM(Type, None, DelayedLumaglyphSuccessPercentage, FastCorrectReadingPercentage,
                    LiteracyAdaptiveness)

  Type type = Type::None;
  int percentage = 0;

  explicit LevelCompleteCondition(const ContentNode& json);
  bool HasMetCondition(const GraduationConditionParameters& parameters) const;
};

/// A level of the curriculum. Lessons are counted from 0 within it.
class Level {
 public:
  NESTED_NAMED_ENUM(Type, Scripted = 1, Randomized, Endless)

  const int levelNumber;

  static std::unique_ptr<const Level> Read(const ContentNode& json);
  virtual ~Level() = default;

  virtual int lessonCount() const = 0;
  virtual Lesson GetLesson(int lessonIndex) const = 0;
  virtual int GetStepCountForLesson(int lessonIndex) const = 0;

  // Each asked about the last lesson that the learner has completed.
  virtual bool HasFinishedRequiredLessons(int lessonIndex) const = 0;
  virtual bool HasFinishedAllLessons(int lessonIndex) const = 0;
  virtual bool HasMetGraduationConditions(const GraduationConditionParameters& parameters) const = 0;

 protected:
  explicit Level(const ContentNode& json) : levelNumber(json["level_number"].integer()) {}
};

}  // namespace TandrelDatabase
