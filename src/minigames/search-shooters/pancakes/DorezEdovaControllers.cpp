#include "minigames/search-shooters/pancakes/DorezEdovaControllers.h"

#include "app-frame/audio/AudioChannel.h"

namespace Tandrel::DorezEdova {

void DorezEdovaMinigameController::OnGameStartVisit() {
  _logic->SetupGame();
  LeaveGameStart();
}

void DorezEdovaOnboardingController::OnboardingStartVisit() {
  _logic->SetActiveInput(false);
  AudioChannel::Play(_audio->onboardingStart, {this, &DorezEdovaOnboardingController::SetupRound});
}

void DorezEdovaOnboardingController::SetupRound() {
  if (StepRoundElements()) StartOnboardingRoutine();
}

Routine DorezEdovaOnboardingController::OnboardingTutorialRoutine() {
  co_await AwaitDemonstration();
  _logic->SpawnTargetsOnConveyor(roundElements);
  _logic->PutRightFirst();
  co_await While([this] { return !_logic->lastTossed() || !_logic->lastTossed()->isRightTarget; });
  AudioChannel::Play(_audio->onboardingInstruction);
  co_await Seconds(1);
  co_await coach->Demonstrate(_logic->lastTossed());
  co_await AudioChannel::UntilSaid(_audio->onboardingInstruction);
  StartPrompt();
}

void DorezEdovaOnboardingController::OnFinishErrorEvent() {
  _logic->ShowTheWay();
  StartPrompt();
}

}  // namespace Tandrel::DorezEdova
