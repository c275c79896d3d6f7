#include "minigames/cards-memory/finger-dance/FingerDanceControllers.h"

#include "app-frame/audio/AudioChannel.h"

namespace Tandrel::FingerDance {

void FingerDanceMinigameController::OnEnableModule() {
  RoundFlowController::OnEnableModule();
  ListenForAnswers(_logic->onCorrectSequence, _logic->onErrorSequence);
}

void FingerDanceMinigameController::OnGameStartVisit() {
  if (!StepRoundElements()) return;
  _logic->SetupSequence(roundElements);
  LeaveGameStart();
}

void FingerDanceMinigameController::OnRoundSetupVisit() {
  lifecycle->TaskSequenceStart(1);
  LeaveRoundSetup();
}

void FingerDanceMinigameController::OnPromptLeave() {
  RoundFlowController::OnPromptLeave();
  _logic->SetInteractable(true);
}

void FingerDanceMinigameController::OnFinishCorrectEvent() {
  if (_logic->retryCount() > 0) _logic->SetupSequence(roundElements);
  LeaveRoundStart();
}

// Nobody remembers the sequence after that.
void FingerDanceMinigameController::OnHelpScreenLeave() {
  if (!_logic->group->isInteractable()) return;
  _logic->SetInteractable(false);
  _logic->showsTheWay = true;
  StartPrompt();
}

void FingerDanceMinigameController::OnStartTimeoutEvent() {
  _logic->StopPlaySequenceRoutine();
  _logic->SetInteractable(false);
}

void FingerDanceOnboardingController::OnEnableModule() {
  OnboardingFlowController::OnEnableModule();
  ListenForAnswers(_logic->onCorrectSequence, _logic->onErrorSequence);
}

void FingerDanceOnboardingController::OnboardingStartVisit() {
  if (!StepRoundElements()) return;
  _logic->SetupSequence(roundElements);
  _logic->showsTheWay = true;
  StartRoutine(Say(_audio->onboardingStart, {this, &OnboardingFlowController::StartOnboardingRoutine}));
}

Routine FingerDanceOnboardingController::OnboardingTutorialRoutine() {
  _logic->SetInteractable(false);
  co_await Say(_audio->onboardingInstructions);
  StartPrompt();
}

void FingerDanceOnboardingController::StartCustomPrompt() {
  _logic->StartPlaySequenceRoutine(
      {this, [this] {
         StartRoutine(Say(_audio->onboardingPostPromptInstructions, {this, &FlowController::LeavePrompt}));
       }});
}

void FingerDanceOnboardingController::OnPromptLeave() {
  OnboardingFlowController::OnPromptLeave();
  _logic->SetInteractable(true);
}

void FingerDanceOnboardingController::OnAffirmationPlayStart(AffirmationType type) {
  affirmationAudio->StopPlayback();
  AtEndOfFrame([=, this] { OnAffirmationPlayFinish(type); });
}

void FingerDanceOnboardingController::OnFinishCorrectEvent() {
  StartRoutine(Say(_audio->onboardingEnd, {this, &OnboardingFlowController::LeaveOnBoardingStart}));
}

void FingerDanceOnboardingController::OnFinishErrorEvent() {
  StartRoutine(Say(_audio->onboardingError, {this, &FlowController::StartPrompt}));
}

Routine FingerDanceOnboardingController::Say(Ref<VOXAudioEvent> line, Event<> onSaid) {
  _logic->puffin->Talk();
  co_await AudioChannel::Say(line);
  _logic->puffin->Rest();
  onSaid();
}

}  // namespace Tandrel::FingerDance
