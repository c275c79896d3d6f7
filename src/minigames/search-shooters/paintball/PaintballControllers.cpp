#include "minigames/search-shooters/paintball/PaintballControllers.h"

#include "minigame/models/MinigameInfo.h"

namespace Tandrel::Paintball {

static constexpr float introductionSeconds = 4.4f;  // of the first line, before it tells how to aim

void PaintballMinigameController::OnGameStartVisit() {
  _logic->SetupGame();
  LeaveGameStart();
}

void PaintballMinigameController::SetupRound() {
  _paintSplatCleaner->CleanSplats();
  _logic->SetupRound(roundElements);
  LeaveRoundSetup();
}

void PaintballMinigameController::OnStartVisualPrompt() {
  AimingMinigameController::OnStartVisualPrompt();
  _logic->targets->ShowAllTargets(false);
}

void PaintballMinigameController::OnFinishVisualPrompt() {
  _logic->targets->ShowAllTargets(true);
  if (std::exchange(_isHandDue, false) && !isClosing()) coach->PointTarget();
}

void PaintballMinigameController::OnStartErrorEvent() {
  AimingMinigameController::OnStartErrorEvent();
  if (isNarrative()) coach->PointTarget();
}

void PaintballMinigameController::OnFinishErrorEvent() {
  if (isNarrative()) return _logic->SetActiveInput(true);
  _isHandDue = info->promptMode == MinigamePromptMode::Visual;
  if (!_isHandDue) coach->PointTarget();
  StartPrompt();
}

void PaintballMinigameController::OnStartCloseMissEvent() {
  if (isNarrative()) coach->PointTarget();
}

void PaintballMinigameController::OnRoundEndVisit() {
  coach->Stop();
  _logic->StartMoveTargetsOffscreenRoutine({this, &RoundFlowController::LeaveRoundEnd});
}

void PaintballOnBoardingController::OnboardingStartVisit() {
  _logic->SetupGame();
  if (!StepRoundElements()) return;
  _logic->SetupOnboardingRound(roundElements);
  StartOnboardingRoutine();
}

Routine PaintballOnBoardingController::OnboardingTutorialRoutine() {
  co_await AwaitDemonstration();
  co_await ExplainAndDemonstrate(_audio->onboardingStart, introductionSeconds);
  co_await Seconds(1);
  StartPrompt();
}

void PaintballOnBoardingController::OnStartErrorEvent() {
  AimingOnboardingController::OnStartErrorEvent();
  coach->PointTarget();
}

void PaintballOnBoardingController::OnStartCloseMissEvent() {
  AimingOnboardingController::OnStartCloseMissEvent();
  coach->PointTarget();
}

void PaintballOnBoardingController::OnFinishCorrectEvent() { StartRoutine(SailAway()); }

Routine PaintballOnBoardingController::SailAway() {
  inputStruggleDetector->SetActive(false);
  co_await AudioChannel::Say(_audio->onboardingFinish);
  _logic->StartMoveTargetsOffscreenRoutine({this, &OnboardingFlowController::LeaveOnBoardingStart});
}

}  // namespace Tandrel::Paintball
