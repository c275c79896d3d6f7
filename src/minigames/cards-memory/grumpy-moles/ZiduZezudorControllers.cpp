#include "minigames/cards-memory/grumpy-moles/ZiduZezudorControllers.h"

#include "app-frame/audio/AudioChannel.h"

namespace Tandrel::ZiduZezudor {

void ZiduZezudorMinigameController::OnEnableModule() {
  LinearFlowController::OnEnableModule();
  Listen(flow->onInterrupted, [this](bool isInterrupted) {
    if (!isInterrupted && flow->gameStart->isOnStack()) {
      _logic->StartSpawningRoutine();
    } else {
      _logic->StopSpawningRoutine();
    }
  });
}

void ZiduZezudorMinigameController::OnGameStartVisit() {
  _logic->SetupGame(_complexity->index());
  _logic->StartSpawningRoutine();
  AudioChannel::Play(_audio->prompt);
}

void ZiduZezudorMinigameController::OnStartCustomPrompt() { AudioChannel::Play(_audio->prompt); }

void ZiduZezudorMinigameController::OnGameEndVisit() {
  _logic->StartEndingSequenceRoutine({this, [this] { LeaveGameEnd(); }});
}

void ZiduZezudorOnboardingController::OnEnableModule() {
  OnboardingFlowController::OnEnableModule();
  Listen(_logic->onCorrectTarget, &ZiduZezudorOnboardingController::OnCorrectTarget);
}

void ZiduZezudorOnboardingController::OnboardingStartVisit() {
  _logic->SetupGame(MinigameComplexity::Fun);
  _originalSpawner = std::exchange(_targets->spawner, angryMoleSpawner);
  StartOnboardingRoutine();
}

Routine ZiduZezudorOnboardingController::OnboardingTutorialRoutine() {
  WaitForChild(false);
  const bool isFirst = !_mole;
  if (isFirst) {
    _mole = BringUp(1);
    co_await AudioChannel::Say(_audio->onboardingStart);
  }
  _guide->ShowWayTo(*_mole, 4);
  co_await AudioChannel::Say(isFirst ? _audio->onboardingInstruction : _audio->onboardingTimeoutInstruction);
  WaitForChild(true);
  _diskUI->TakeRestingFingers();
}

void ZiduZezudorOnboardingController::OnCorrectTarget() {
  StopOnboardingRoutine();
  WaitForChild(false);
  StartRoutine(Praise());
}

Routine ZiduZezudorOnboardingController::Praise() {
  co_await AudioChannel::Say(_audio->onboardingCorrectAffirmation);
  BringUp(0);  // the closing line explains both kinds of mole
  BringUp(2)->CheerUp();
  co_await AudioChannel::Say(_audio->onboardingFinish);
  LeaveOnBoardingStart();
}

void ZiduZezudorOnboardingController::OnboardingEndVisit() { _targets->spawner = _originalSpawner; }

void ZiduZezudorOnboardingController::WaitForChild(bool value) {
  _diskUI->canvasGroup()->interactable(value);
  inputStruggleDetector->Resetup();
  inputStruggleDetector->SetActive(value);
}

Ref<ZiduZezudorMole> ZiduZezudorOnboardingController::BringUp(int burrow) {
  const Ref<ZiduZezudorMole> mole = _logic->SpawnMole(*_burrows->burrows().at(burrow));
  mole->shouldStayUp = true;
  return mole;
}

}  // namespace Tandrel::ZiduZezudor
