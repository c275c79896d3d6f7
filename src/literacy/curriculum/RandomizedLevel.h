#pragma once

#include <functional>

#include "literacy/curriculum/Level.h"

namespace TandrelDatabase {

/// A lesson that is played several times in a row, each time with other choices at its steps.
struct RandomizedLesson {
  bool isEndless = false;  ///< In an endless level all uses count as regular ones.
  int lessonNumber = 0;
  std::vector<LessonStepSelection> lessonSequence;
  int regularUseCount = 0, graceUseCount = 0;

  int totalUseCount() const { return regularUseCount + graceUseCount; }
  int stepCount() const { return int(lessonSequence.size()); }
  /// How many choices each step has.
  std::vector<int> selectionSizes() const;
  /// The key under which a learner's progress stores this lesson's choices. Changing the formula would lose
  /// the choices already stored.
  int GetHash(int levelNumber) const;
  void Describe(ContentRecord& record);
};

/// A level whose steps are drawn at random. Type::Randomized ends as a ScriptedLevel does; Type::Endless
/// repeats its lessons for ever.
class RandomizedLevel : public Level {
 public:
  /// Returns the index chosen for each step in one use of a lesson. Uses count from 0, and `hash` is the
  /// lesson's `GetHash`.
  using ObtainRandomIndices =
      std::function<std::vector<int>(int hash, const RandomizedLesson& lesson, int useIndex)>;

  /// Sets the provider for the rest of the run. Without one, each step takes its first choice.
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
  /// Replaces the lines of a story that opens the level's first lesson, even when it is empty.
  std::vector<Narrative::Content> _firstLessonNarrationOverride;
  LevelCompleteCondition _levelCompleteCondition;
};

}  // namespace TandrelDatabase
