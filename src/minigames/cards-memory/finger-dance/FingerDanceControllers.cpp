#include "minigames/cards-memory/finger-dance/FingerDanceControllers.h"

#include <ranges>

#include "app-frame/audio/AudioChannel.h"

namespace Tandrel::FingerDance {

void FingerDanceMinigameController::OnEnableModule() {
  RoundFlowController::OnEnableModule();
  ListenForAnswers(_logic->onCorrectSequence, _logic->onErrorSequence);
  Listen(_quickHelp->onInstructionsPlayed, [this] { _logic->showsTheWay = true; });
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

// The lanterns are closed while a sequence is played or celebrated; a repeat is ignored then.
void FingerDanceMinigameController::RepeatPrompt() {
  if (!_logic->group->isInteractable()) return;
  _logic->SetInteractable(false);
  StartPrompt();
}

GameElementSet FingerDanceMinigameController::AnsweredElements() const {
  GameElementSet onLanterns;
  for (const auto& each : roundElements.targets | std::views::take(_logic->group->count()))
    onLanterns.push_back(each.target);
  return onLanterns;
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
