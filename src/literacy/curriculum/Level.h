#pragma once

#include <memory>

#include "literacy/curriculum/LessonStep.h"

namespace Zelmor {
class ContentNode;
}

namespace TandrelDatabase {

/// A lesson with all its steps decided.
struct Lesson {
  int lessonNumber = 0;
  bool shouldUseDelayedLumaglyph = false, shouldUseLiteracyAdaptiveness = false;
  std::vector<LessonStep> steps;

  int stepCount() const { return int(steps.size()); }
  const LessonStep& GetLessonStep(int stepIndex) const;
  void Describe(ContentRecord& record);
};

/// A learner's best results in a level, from 0 to 1.
struct GraduationConditionParameters {
  float bestFastCorrectReadingRating = 0, bestDelayedLumaglyphRating = 0, bestLiteracyAdaptiveness = 0;
};

/// Names the result in GraduationConditionParameters that must lie above `percentage`.
struct SecondaryCondition {
  NESTED_NAMED_ENUM(Type, None, DelayedLumaglyphSuccessPercentage, FastCorrectReadingPercentage,
                    LiteracyAdaptiveness)

  Type type = Type::None;
  int percentage = 0;

  void Describe(ContentRecord& record);
};

/// Lets a learner who does well enough leave a level before its last lesson.
struct LevelCompleteCondition {
  SecondaryCondition secondaryCondition;

  bool HasMetCondition(const GraduationConditionParameters& parameters) const;
  void Describe(ContentRecord& record);
};

/// A level of the curriculum. Lessons are counted from 0 within it.
class Level {
 public:
  NESTED_NAMED_ENUM(Type, Scripted = 1, Randomized, Endless)

  static std::unique_ptr<const Level> Read(const ContentNode& json);
  virtual ~Level() = default;

  Type type() const { return _type; }
  int levelNumber() const { return _levelNumber; }
  virtual int lessonCount() const = 0;
  virtual Lesson GetLesson(int lessonIndex) const = 0;
  virtual int GetStepCountForLesson(int lessonIndex) const = 0;

  // `lessonIndex` is that of the last lesson that the learner has completed.
  virtual bool HasFinishedRequiredLessons(int lessonIndex) const = 0;
  virtual bool HasFinishedAllLessons(int lessonIndex) const = 0;
  virtual bool HasMetGraduationConditions(const GraduationConditionParameters& parameters) const = 0;

  virtual void Describe(ContentRecord& record);

 protected:
  explicit Level(Type type) : _type(type) {}

 private:
  Type _type;
  int _levelNumber = 0;
};

}  // namespace TandrelDatabase
