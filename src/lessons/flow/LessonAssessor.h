#pragma once

#include "engine/data/DateTime.h"
#include "foundation/events/GameEvent.h"
#include "foundation/variables/TimeSpanVariable.h"
#include "literacy/curriculum/Curriculum.h"

namespace Tandrel {
class ICurriculumContentSource;
}

namespace Tandrel::Lessons {

NAMED_ENUM(LessonState, Uninitialized, StartOfFirstLesson, StartOfSucceedingLesson, MiddleOfALesson,
           EndOfCurriculum, NextLessonCooldown, LessonAssessorError)

/// Knows where the learner stands in the curriculum: it decides from their progress what comes next, and
/// keeps the place in the variables of `LessonPosition`.
class LessonAssessor : public Asset {
 public:
  struct Activity {
    LessonStamp stamp;
    DateTime availability;
    LessonState state;
  };

  LessonAssessor();

  Ref<ICurriculumContentSource> curriculumSource;
  TimeSpanVariable lessonCooldown;  ///< From the start of one lesson to the next.

  /// Nothing until it has loaded.
  const Curriculum* curriculum() const;
  /// Whether it has a session and a curriculum; what needs them fails with an InvalidOperationError
  /// otherwise.
  bool isOperational() const;
  void CheckInitialized() const;

  /// Goes to the next activity. Where there is none to be found, `lessonState` tells.
  void OnLessonEnter();
  Activity GetNextLessonActivity() const;
  LessonState lessonState() const;
  /// When the next activity may begin.
  const std::optional<DateTime>& availability() const { return _availability; }
  LessonStamp currentLessonStamp() const;

  // At the current place; beyond the curriculum they fail with an OutOfRangeError.
  Lesson GetLesson() const;
  TandrelDatabase::LessonStep GetLessonStep() const;
  bool hasStepsLeft() const;

  /// Nothing after the last step; the step index then equals the lesson's count of steps.
  std::optional<TandrelDatabase::LessonStep> TryMoveToNextLessonStep();
  /// Tells the scene to come what step it is and what its lesson asks for.
  void OnLessonStepSetup();
  void OnLessonStepStart();

  /// Whether the curriculum still has the lesson of the last recorded activity.
  bool hasLastLesson() const;
  /// Whether the lesson of the last recorded activity is the learner's last one in its level.
  bool WillGraduateFromCurrentLevel() const;
  void CheckLevelGraduationOnLastActivity();

  void OnRestartLesson();
  void OnRedoLastLesson();
  void OnForceFinishLesson();
  void ForceExpireCooldown();

 private:
  void OnLoaded() override;
  DateTime EndOfRest() const;
  bool isCoolingDown() const { return _availability && *_availability > DateTime::Now(); }

  LessonState _lessonState = LessonState::Uninitialized;
  std::optional<DateTime> _availability;
};

inline const AssetOf<LessonAssessor> lessonAssessor("Lesson Assessor");

// Of the running step: "Minigame", "WordSnap".
inline const AssetOf<StringVariable> stepType("Step Type"), stepName("Step Name");
/// The learner has graduated from a level, after so many whole days.
inline const AssetOf<GameEvent> onLevelFinished("On Level Finished");
inline const AssetOf<IntVariable> levelCompletionDays("Level Completion Days");

}  // namespace Tandrel::Lessons
