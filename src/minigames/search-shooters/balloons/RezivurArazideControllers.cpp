#include "minigames/search-shooters/balloons/RezivurArazideControllers.h"

#include "app-frame/audio/AudioChannel.h"
#include "engine/core/Time.h"

namespace Tandrel::RezivurArazide {

void HoldReminder::OnPhysicsStep() {
  constexpr float patience = 3, pressSeconds = 3;
  const bool isHeld =
      std::ranges::any_of(_diskUI->disks(), [](const auto& disk) { return bool(disk->pointer()); });
  if (isHeld || !_diskUI->canvasGroup()->interactable() || !_targets->IsAllTargetsOffscreen())
    return void(_secondsLeft = patience);
  _secondsLeft -= Time::fixedDelta;
  if (_secondsLeft > 0) return;
  _coach->PointAtDisks(pressSeconds);
  _secondsLeft = pressSeconds + patience;
}

void RezivurArazideMinigameController::OnEnableModule() {
  ConveyorMinigameController::OnEnableModule();
  Listen(_logic->onDiskExecute, &RezivurArazideMinigameController::OnDiskExecute);
}

void RezivurArazideMinigameController::OnGameStartVisit() {
  _logic->SetupGame();
  LeaveGameStart();
}

Routine RezivurArazideMinigameController::Announce() {
  _isFirstHold = true;
  co_await AudioChannel::Say(_audio->challengeGenerated);
  if (!isClosing()) LeaveRoundSetup();
}

void RezivurArazideMinigameController::OnDiskExecute() {
  if (std::exchange(_isFirstHold, false)) _audio->SayIfQuiet(_audio->challengeSpawned);
}

void RezivurArazideOnboardingController::OnEnableModule() {
  AimingOnboardingController::OnEnableModule();
  Listen(_logic->onDiskExecute, [this] {
    if (std::exchange(_isFirstHold, false)) _talk = StartRoutine(TalkThroughHold());
  });
  Listen(_logic->onDiskUp, [this] { StopRoutine(_talk); });
  Listen(_logic->onFumble, [this] {
    StopRoutine(_talk);
    _isFirstHold = true;  // the next one needs the words again
  });
  Listen(flow->helpScreen->onVisit, [this] { StopRoutine(_talk); });
}

Routine RezivurArazideOnboardingController::OnboardingStartRoutine() {
  _logic->SetActiveInput(false);
  co_await AudioChannel::Say(instruction(Welcome));
  if (!StepRoundElements()) co_return;
  _logic->SpawnTargetsOnConveyor(roundElements);
  StartOnboardingRoutine();
}

Routine RezivurArazideOnboardingController::OnboardingTutorialRoutine() {
  StopRoutine(_talk);
  co_await AwaitDemonstration();
  AudioChannel::Play(instruction(Watch));
  _logic->PutRightFirst();
  _logic->SetBalloonsComing(true);
  co_await Seconds(1.5f);
  co_await coach->Demonstrate(_logic->lastLaunched());
  _logic->SetBalloonsComing(false);
  co_await AudioChannel::UntilSaid(instruction(Watch));
  _isFirstHold = true;
  StartPrompt();
}

Routine RezivurArazideOnboardingController::TalkThroughHold() {
  co_await AudioChannel::Say(instruction(KeepHolding));
  PlayTargetAudio(0);
  co_await AudioChannel::UntilSaid(baseAudio->runtimeVOX());
  AudioChannel::Play(instruction(LetGo));
}

void RezivurArazideOnboardingController::OnFinishErrorEvent() {
  _logic->ShowTheWay();
  AudioChannel::Play(_audio->challengesIncorrectHit, {this, &FlowController::StartPrompt});
}

}  // namespace Tandrel::RezivurArazide
