#include "minigames/cards-memory/ziduzezudor/ZiduZezudorControllers.h"

#include "app-frame/audio/AudioChannel.h"

namespace Tandrel::ZiduZezudor {

void ZiduZezudorMinigameController::OnEnableModule() {
  LinearFlowController::OnEnableModule();
  Listen(flow->onInterrupted, [this](bool isInterrupted) {
    const bool isPlaying = !isInterrupted && flow->gameStart->isOnStack() && !flow->isOver();
    isPlaying ? _logic->StartSpawningRoutine() : _logic->StopSpawningRoutine();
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
  Listen(_diskUI->onDown, &ZiduZezudorOnboardingController::StopShowing);
}

void ZiduZezudorOnboardingController::OnboardingStartVisit() {
  _logic->SetupGame(MinigameComplexity::Fun);
  _originalSpawner = std::exchange(_targets->spawner, angryMoleSpawner);
  StartOnboardingRoutine();
}

Routine ZiduZezudorOnboardingController::OnboardingTutorialRoutine() {
  WaitForChild(false);
  if (_mole) {
    StartShowing();
    co_await Say(_audio->onboardingTimeoutInstruction);
  } else {
    co_await Say(_audio->onboardingStart);
    co_await Say(_audio->onboardingInstruction);
    _mole = _logic->SpawnMole(*_burrows->burrows().at(1));
    _mole->shouldStayUp = true;
    StartShowing();
  }
  WaitForChild(true);
}

// The end of a pause sets the detector going, whoever is speaking.
void ZiduZezudorOnboardingController::OnNoInputEncountered() {
  if (_isWaitingForChild) StartOnboardingRoutine();
}

void ZiduZezudorOnboardingController::OnCorrectTarget() {
  StopOnboardingRoutine();
  WaitForChild(false);
  StartRoutine(Praise());
}

Routine ZiduZezudorOnboardingController::Praise() {
  co_await Say(_audio->onboardingCorrectAffirmation);
  co_await Say(_audio->onboardingFinish);
  LeaveOnBoardingStart();
}

void ZiduZezudorOnboardingController::OnboardingEndVisit() { _targets->spawner = _originalSpawner; }

Wait ZiduZezudorOnboardingController::Say(const Ref<VOXAudioEvent>& voice) {
  AudioChannel::Play(voice);
  return While([voice] { return voice->isPlaying(); });
}

void ZiduZezudorOnboardingController::WaitForChild(bool value) {
  _isWaitingForChild = value;
  _diskUI->canvasGroup()->interactable(value);
  value ? inputStruggleDetector->Restart() : inputStruggleDetector->SetActive(false);
}

void ZiduZezudorOnboardingController::StartShowing() {
  _shownLollipop = _lollipopUI->orientatedInput();
  _shownLollipop->AimAt(_mole->object().position());
  _hands->Show();
  _hands->hand().StartMove(_diskUI->orientatedInput(), Mark::InWorld(_shownLollipop->object().position()), 4,
                           2, {this, &ZiduZezudorOnboardingController::StopShowing});
}

void ZiduZezudorOnboardingController::OnFrame() {
  if (_shownLollipop) _shownLollipop->MoveTo(_hands->hand().object().position());
}

void ZiduZezudorOnboardingController::StopShowing() {
  if (!_shownLollipop) return;
  std::exchange(_shownLollipop, nullptr)->MoveOffscreen();
  _hands->Hide();
}

}  // namespace Tandrel::ZiduZezudor
