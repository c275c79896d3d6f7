#pragma once

#include <array>

#include "literacy/curriculum/Level.h"

namespace TandrelDatabase {

/// The content for the minigames of a level's extra lessons, one for each LiteracyContentType.
struct MinigameContentCatalog {
  std::array<LiteracyContent, 4> contents;

  const LiteracyContent& GetContent(MinigameSelection minigame) const;
  void Describe(ContentRecord& record);
};

/// A level whose lessons are written out step by step. Those after the required ones are extra practice for
/// learners who haven't graduated yet, and take their content from the level's MinigameContentCatalog.
class ScriptedLevel : public Level {
 public:
  ScriptedLevel() : Level(Type::Scripted) {}

  int lessonCount() const override { return int(_lessons.size()); }
  Lesson GetLesson(int lessonIndex) const override;
  int GetStepCountForLesson(int lessonIndex) const override { return FindLesson(lessonIndex).stepCount(); }
  bool HasFinishedRequiredLessons(int lessonIndex) const override;
  bool HasFinishedAllLessons(int lessonIndex) const override;
  bool HasMetGraduationConditions(const GraduationConditionParameters& parameters) const override;
  void Describe(ContentRecord& record) override;

 private:
  const Lesson& FindLesson(int lessonIndex) const;

  std::vector<Lesson> _lessons;
  int _requiredLessonsEndIndex = 0;
  LevelCompleteCondition _levelCompleteCondition;
  MinigameContentCatalog _minigameContentCatalog;
};

}  // namespace TandrelDatabase
