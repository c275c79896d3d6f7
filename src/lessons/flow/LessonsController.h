#pragma once

#include "lessons/flow/LessonFlow.h"
#include "lessons/flow/LessonsDependencyProcessor.h"
#include "lessons/flow/LessonsLoader.h"

namespace Tandrel::Lessons {

class LessonStep;

/// Plays one lesson, step by step, and records how far the learner has come. A step that no scene plays is
/// passed over; a lesson that can't be played ends without a trace in the progress.
class LessonsController : public MinigameModule {
 public:
  LessonsLoader lessonsLoader;

  Event<> onLessonEnter, onLessonStepLoaded, onLessonStepUnloaded, onLessonEnded;

  /// Whether the lesson that has ended was played to its end.
  bool isLessonComplete() const { return _isLessonComplete; }

 private:
  using Handler = void (LessonsController::*)();

  void OnEnableModule() override;
  void OnDisableModule() override;
  void OnVisit(const Ref<Node>& node, Handler handler);
  /// Calls the handler. An exception in it is logged and ends the lesson.
  void Run(Handler handler);

  void OnLessonInitializeVisit();
  Routine CatchUpAndStart();
  void OnLessonStartVisit();
  void OnLessonStepSetupVisit();
  void OnLessonStepSceneLoaded();
  void OnLessonStepStartVisit();
  void OnLessonStepVariableChanged(Ref<LessonStep> lessonStep);
  void OnLessonStepEndVisit();
  void OnLessonEndVisit();

  Needs<LessonFlow> _flow{*this};
  LessonsDependencyProcessor _dependencies;
  bool _hasFailed = false, _isLessonComplete = false;
};

/// Logs an analytics event at each step of a learner's very first lesson.
class LearnerFTUIAnalyticsTrigger : public MinigameModule {
  void OnEnableModule() override;

  Needs<LessonFlow> _flow{*this};
  bool _isLearnerFirstSession = false;
};

}  // namespace Tandrel::Lessons
