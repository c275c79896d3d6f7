#pragma once

#include <array>

#include "literacy/curriculum/Level.h"

namespace TandrelDatabase {

/// A level whose lessons are written out step by step. Those after the required ones are extra practice for
/// learners who haven't graduated yet: they take what they play with from the level's catalogue.
class ScriptedLevel : public Level {
 public:
  explicit ScriptedLevel(const ContentNode& json);

  int lessonCount() const override { return int(_lessons.size()); }
  Lesson GetLesson(int lessonIndex) const override;
  int GetStepCountForLesson(int lessonIndex) const override;
  bool HasFinishedRequiredLessons(int lessonIndex) const override;
  bool HasFinishedAllLessons(int lessonIndex) const override;
  bool HasMetGraduationConditions(const GraduationConditionParameters& parameters) const override;

 private:
  std::vector<Lesson> _lessons;
  int _requiredLessonsEndIndex;
  LevelCompleteCondition _levelCompleteCondition;
  std::array<LiteracyContent, 4> _minigameContentCatalog;  // by LiteracyContentType
};

}  // namespace TandrelDatabase
