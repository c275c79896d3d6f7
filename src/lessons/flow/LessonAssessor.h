#pragma once

#include "engine/data/DateTime.h"
#include "foundation/events/GameEvent.h"
#include "foundation/variables/TimeSpanVariable.h"
#include "literacy/curriculum/Curriculum.h"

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

  TimeSpanVariable lessonCooldown;  ///< From the start of one lesson to the next.

  /// The learner's curriculum, or nothing until it has loaded.
  const Curriculum* curriculum() const;
  /// Whether it has a session and a curriculum; what needs them fails with an InvalidOperationError
  /// otherwise.
  bool isOperational() const;
  void CheckInitialized() const;

  /// Sets `LessonPosition` to the next activity. When none can be found, `lessonState` is
  /// LessonAssessorError.
  void OnLessonEnter();
  Activity GetNextLessonActivity() const;
  /// Whether the ship rests now, so that no lesson can begin. Outside the lessons too; false where that can't
  /// be told.
  bool isShipResting() const;
  LessonState lessonState() const;
  /// When the next activity may begin.
  const std::optional<DateTime>& availability() const { return _availability; }
  LessonStamp currentLessonStamp() const;

  // The lesson and step at the current position; both fail with an OutOfRangeError beyond the curriculum.
  Lesson GetLesson() const;
  TandrelDatabase::LessonStep GetLessonStep() const;
  bool hasStepsLeft() const;

  /// Nothing after the last step; the step index then equals the lesson's count of steps.
  std::optional<TandrelDatabase::LessonStep> TryMoveToNextLessonStep();
  /// Sets the variables from which the step's scene learns its step and what the lesson asks for.
  void OnLessonStepSetup();
  void OnLessonStepStart();

  /// Whether the lesson of the last recorded activity is the learner's last one in its level.
  bool WillGraduateFromCurrentLevel() const;
  void CheckLevelGraduationOnLastActivity();

  // These two set the learner back. It holds once a step has been finished at the earlier place.

  /// Begins the current lesson anew.
  void OnRestartLesson();
  /// Goes one lesson back, however often it is called; before the first lesson it does nothing.
  void OnRedoLastLesson();
  void OnForceFinishLesson();
  void ForceExpireCooldown();

 private:
  void OnLoaded() override;
  /// Whether the curriculum still has the lesson of the last recorded activity.
  bool hasLastLesson() const;
  int LastLessonIn(int level) const;
  DateTime EndOfRest() const;
  bool isCoolingDown() const { return _availability && *_availability > DateTime::Now(); }

  LessonState _lessonState = LessonState::Uninitialized;
  std::optional<DateTime> _availability;
};

inline const AssetOf<LessonAssessor> lessonAssessor("Lesson Assessor");

// The type and selection of the running step, such as "Minigame" and "WordSnap".
inline const AssetOf<StringVariable> stepType("Step Type"), stepName("Step Name");
/// Raised when the learner graduates from a level; `levelCompletionDays` tells how many whole days it took.
inline const AssetOf<GameEvent> onLevelFinished("On Level Finished");
inline const AssetOf<IntVariable> levelCompletionDays("Level Completion Days");

}  // namespace Tandrel::Lessons
