#pragma once

#include <functional>

#include "literacy/curriculum/Level.h"

namespace TandrelDatabase {

/// A lesson that is played several times in a row, each time with other choices at its steps.
struct RandomizedLesson {
  bool isEndless = false;  ///< Of an endless level; its uses are then all regular.
  int lessonNumber = 0;
  std::vector<LessonStepSelection> lessonSequence;
  int regularUseCount = 0, graceUseCount = 0;

  int totalUseCount() const { return regularUseCount + graceUseCount; }
  int stepCount() const { return int(lessonSequence.size()); }
  /// How many choices each step has.
  std::vector<int> selectionSizes() const;
  /// Names the lesson in the learner's stored progress: it must never come out otherwise.
  int GetHash(int levelNumber) const;
  void Describe(ContentRecord& record);
};

/// A level whose lessons are made by chance. It ends like a written one or goes on for ever.
class RandomizedLevel : public Level {
 public:
  /// Gives the choice at each step for one use of a lesson, counted from 0; the hash names the lesson.
  using ObtainRandomIndices =
      std::function<std::vector<int>(int hash, const RandomizedLesson& lesson, int useIndex)>;

  /// Who chooses from now on in this run. While nobody does, each step takes its first choice.
  static void Subscribe(ObtainRandomIndices provider);

  explicit RandomizedLevel(Type type) : Level(type) {}

  int lessonCount() const override;
  Lesson GetLesson(int lessonIndex) const override;
  int GetStepCountForLesson(int lessonIndex) const override;
  bool HasFinishedRequiredLessons(int lessonIndex) const override;
  bool HasFinishedAllLessons(int lessonIndex) const override;
  bool HasMetGraduationConditions(const GraduationConditionParameters& parameters) const override;
  void Describe(ContentRecord& record) override;

 private:
  /// One of the times that a lesson is played, counted from 0.
  struct Use {
    const RandomizedLesson& lesson;
    int index;
  };

  bool isEndless() const { return type() == Type::Endless; }
  int totalUseCount() const;
  Use FindUse(int lessonIndex) const;

  std::vector<RandomizedLesson> _lessons;
  /// What the first lesson's first story tells instead of its own lines, even when there are none.
  std::vector<Narrative::Content> _firstLessonNarrationOverride;
  LevelCompleteCondition _levelCompleteCondition;
};

}  // namespace TandrelDatabase
