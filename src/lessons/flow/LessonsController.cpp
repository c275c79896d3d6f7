#include "lessons/flow/LessonsController.h"

#include "app-frame/scenes/BackgroundLoadingPriorityScope.h"
#include "backend/account/calls/ProgressSaver.h"
#include "backend/analytics/AnalyticsEvent.h"
#include "lessons/flow/LessonAssessor.h"
#include "minigame/steps/LessonStep.h"
#include "progress/DebugLessonPanelController.h"
#include "progress/LearnerProgress.h"
#include "progress/LessonPosition.h"
#include "progress/MinigameVariables.h"
#include "progress/SessionData.h"

namespace Tandrel::Lessons {

static const AssetOf<AnalyticsEvent> firstLessonStep("First lesson step", [](AnalyticsEvent& event) {
  event.Define("Learner", {"FTUI"}, "Started", {{"step_name", StringReference(stepName)}});
});

/// Games that are played from now on belong to no lesson, and don't move the learner's place.
static void StopRunning() {
  LessonPosition::isLessonRunning->value(false);
  LessonPosition::isTriedOut->value(false);
  MinigameVariables::shouldUseDelayedLumaglyph->value(false);
  MinigameVariables::shouldUseLiteracyAdaptiveness->value(false);
}

void LessonsController::OnEnableModule() {
  OnVisit(_flow->postLoad, &LessonsController::OnLessonInitializeVisit);
  Listen(_flow->lessonStart->onVisit, [this] { StartRoutine(CatchUpAndStart()); });
  OnVisit(_flow->lessonStepSetup, &LessonsController::OnLessonStepSetupVisit);
  OnVisit(_flow->lessonStepStart, &LessonsController::OnLessonStepStartVisit);
  OnVisit(_flow->lessonStepEnd, &LessonsController::OnLessonStepEndVisit);
  Listen(_flow->lessonEnd->onVisit, &LessonsController::OnLessonEndVisit);
  Listen(lessonStepVariable->onValueChanged, &LessonsController::OnLessonStepVariableChanged);
}

void LessonsController::OnDisableModule() { StopRunning(); }

void LessonsController::OnVisit(const Ref<Node>& node, Handler handler) {
  Listen(node->onVisit, [=, this] { Run(handler); });
}

void LessonsController::Run(Handler handler) {
  const BackgroundLoadingPriorityScope urgent(LoadingPriority::High);
  try {
    (this->*handler)();
  } catch (...) {
    Log::CaughtIn("lesson");
    _hasFailed = true;
    _flow->lessonEnd->Set();
  }
}

void LessonsController::OnLessonInitializeVisit() {
  _hasFailed = !lessonAssessor->isOperational();
  if (_hasFailed) return _flow->lessonEnd->Set();
  lessonAssessor->OnLessonEnter();
  ProgressSaver::CatchUp();
  onLessonEnter();
  _flow->postLoad->Next();
}

// The dashboard may have stood open for days. It opens anew when the session turns out to be behind.
Routine LessonsController::CatchUpAndStart() {
  co_await ProgressSaver::CatchUp();
  if (_flow->lessonStart->isCurrent()) Run(&LessonsController::OnLessonStartVisit);
}

void LessonsController::OnLessonStartVisit() {
  _dependencies.Process(lessonAssessor->GetLesson());
  LessonPosition::isLessonRunning->value(true);
  if (!lessonAssessor->hasStepsLeft()) return _flow->lessonStart->Next();
  lessonsLoader.PreLoad(lessonAssessor->GetLessonStep().type(), _dependencies,
                        {this, [this] { Leave(_flow->lessonStart); }});
}

void LessonsController::OnLessonStepSetupVisit() {
  lessonAssessor->OnLessonStepSetup();
  learnerProgressReporter->EvaluateLessonStepStart();
  lessonsLoader.Load(lessonAssessor->GetLessonStep(), {this, &LessonsController::OnLessonStepSceneLoaded});
}

void LessonsController::OnLessonStepSceneLoaded() {
  if (!_flow->lessonStepSetup->isCurrent()) return;
  if (lessonStepVariable->value()) return _flow->lessonStepSetup->Next();
  Log::Warning("No scene plays the step " + stepType->value() + " " + stepName->value());
  _flow->lessonStepEnd->Set();
}

void LessonsController::OnLessonStepStartVisit() {
  lessonsLoader.HideCurrentLoadingScreen();
  if (!lessonStepVariable->value()) return OnLessonStepVariableChanged(nullptr);
  lessonAssessor->OnLessonStepStart();
  onLessonStepLoaded();
  lessonDebugInfo->value(lessonAssessor->currentLessonStamp().ToStringOneBasedIndex());
}

// The step index is still that of the step that has ended.
void LessonsController::OnLessonStepVariableChanged(Ref<LessonStep> lessonStep) {
  if (lessonStep || !_flow->lessonStepStart->isCurrent()) return;
  _flow->lessonStepStart->Next();
  learnerProgressReporter->ReportLessonStepCompletion();
}

void LessonsController::OnLessonStepEndVisit() {
  const Event<> goOn{this, [this] {
                       Leave(_flow->lessonStepEnd);
                       onLessonStepUnloaded();
                     }};
  const std::optional<TandrelDatabase::LessonStep> next = lessonAssessor->TryMoveToNextLessonStep();
  if (next) return lessonsLoader.Unload(next->type(), goOn);
  goOn();
}

void LessonsController::OnLessonEndVisit() {
  _flow->lessonEnd->Next();
  lessonsLoader.Unload();
  lessonsLoader.HideCurrentLoadingScreen();
  _isLessonComplete = !_hasFailed;
  if (_isLessonComplete) learnerProgressReporter->ReportLessonStepCompletion();
  const bool hasCounted = _isLessonComplete && !LessonPosition::isTriedOut->value();
  StopRunning();
  if (hasCounted) lessonAssessor->CheckLevelGraduationOnLastActivity();
  onLessonEnded();
}

void LearnerFTUIAnalyticsTrigger::OnEnableModule() {
  Listen(_flow->postLoad->onVisit, [this] {
    const auto& session = lessonSessionData->session;
    _isLearnerFirstSession = session && session->lessonHistoryLog.empty();
  });
  Listen(_flow->lessonStepStart->onVisit, [this] {
    if (_isLearnerFirstSession) firstLessonStep->LogAnalyticsEvent();
  });
}

}  // namespace Tandrel::Lessons
