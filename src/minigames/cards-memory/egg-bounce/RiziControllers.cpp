#include "minigames/cards-memory/egg-bounce/RiziControllers.h"

#include "app-frame/audio/AudioChannel.h"
#include "minigames/cards-memory/egg-bounce/RiziPaddle.h"

namespace Tandrel::Rizi {

void RiziMinigameController::OnEnableModule() {
  RoundFlowController::OnEnableModule();
  Listen(_logic->onEggPaddleHit, [this] {
    _correctnessCounter->CorrectEvent();
    // As long as no egg is lost, a paddle that is held still is held right.
    const bool isRight =
        inputStruggleDetector->isInputActive() && _correctnessCounter->totalErrorEventCount() == 0;
    if (isRight) inputStruggleDetector->ReportInput();
  });
  Listen(_logic->onErrorEvent, &RiziMinigameController::OnErrorEvent);
  Listen(_logic->onDiskDown, &RiziMinigameController::ShowFreeDisks);
  Listen(_logic->onDiskUp, &RiziMinigameController::ShowFreeDisks);
  Listen(flow->onInterrupted, &RiziMinigameController::ShowFreeDisks);
}

void RiziMinigameController::OnGameStartVisit() {
  _data->isOnboardingFinished = true;
  _logic->SetupGame();
  LeaveGameStart();
}

void RiziMinigameController::OnRoundSetupVisit() {
  _logic->SetupRound();
  LeaveRoundSetup();
  // A finger that has stayed on the disk launches the new egg, once the child has had time to find it.
  After(2, [this] { _diskUI->TakeRestingFingers(); });
}

void RiziMinigameController::OnStartCustomPrompt() {
  if (_data->eggs.empty()) return;
  AudioChannel::Play(_audio->prompt);
  ShowFreeDisks();
}

void RiziMinigameController::ShowFreeDisks() {
  if (!_logic->isWaitingForPress() || flow->isInterrupted()) return _hands->StopAll();
  _hands->PointAt(_logic->freeDisks());
}

void RiziMinigameController::OnErrorEvent() {
  _correctnessCounter->ErrorEvent();
  flow->isLastRound = !_logic->isAlive();
  if (timer) timer->OnRoundCompleted();
  StartRoutine(PraiseRound());
}

Routine RiziMinigameController::PraiseRound() {
  const Ref<VOXAudioEvent> praise = _data->shouldTriggerMediumKey() ? _audio->mediumAffirmation
                                    : _data->shouldTriggerHighKey() ? _audio->highAffirmation
                                                                    : _audio->lowAffirmation;
  AudioChannel::Play(praise);
  co_await Seconds(2);  // time for the egg to hatch
  co_await AudioChannel::UntilSaid(praise);
  if (!isClosing()) LeaveRoundStart();
}

void RiziMinigameController::EndRound() {
  _logic->EndRound();
  _hands->StopAll();
}

void RiziMinigameController::OnGameEndVisit() {
  EndRound();
  RoundFlowController::OnGameEndVisit();
}

void RiziOnboardingController::OnEnableModule() {
  OnboardingFlowController::OnEnableModule();
  Listen(_logic->onDiskDown, &RiziOnboardingController::OnDiskUIDown);
  Listen(_logic->onEggPaddleHit, &RiziOnboardingController::OnEggPaddleHit);
  Listen(flow->onInterrupted, [this](bool isInterrupted) {
    if (!isInterrupted && _logic->isEggLaunched()) _hands->PointAt(_logic->freeDisks(), 3);
  });
}

void RiziOnboardingController::OnboardingStartVisit() {
  _data->isOnboardingFinished = false;
  _logic->SetupGame();
  _logic->SetupRound();
  StartOnboardingRoutine();
}

Routine RiziOnboardingController::OnboardingTutorialRoutine() {
  _isWaitingInput = _isStillCatching = false;
  _instructionsPlayed = 0;
  _hands->StopAll();
  co_await NextFrame();
  _diskUI->canvasGroup()->interactable(false);
  PlayAudioInstruction();
  co_await InstructionSaid();

  _diskUI->canvasGroup()->interactable(true);
  inputStruggleDetector->SetActive(true);
  _hands->PointAt(_logic->freeDisks());
  _isWaitingInput = true;
  _diskUI->TakeRestingFingers();
  co_await While([this] { return _isWaitingInput; });
  co_await InstructionSaid();

  PlayAudioInstruction();
  ShowSlide();
  _isStillCatching = true;
  co_await While([this] { return _isStillCatching; });
  co_await InstructionSaid();
  LeaveOnBoardingStart();
}

void RiziOnboardingController::OnDiskUIDown() {
  if (!_isWaitingInput) return;
  _hands->PointAt(_logic->freeDisks());
  if (_logic->isWaitingForPress()) return;  // the other player has yet to press
  _logic->PauseEggs(false);
  PlayAudioInstruction();
  _isWaitingInput = false;
}

void RiziOnboardingController::OnEggPaddleHit() {
  if (!_isStillCatching) return;
  // An egg may also come back by luck to a paddle that nobody holds.
  if (inputStruggleDetector->isInputActive()) inputStruggleDetector->ReportProgress();
  _hands->StopAll();
  PlayAudioInstruction();
  _isStillCatching = _instructionsPlayed < _audio->onboardingInstructions.size();
}

void RiziOnboardingController::PlayAudioInstruction() {
  if (_instructionsPlayed == _audio->onboardingInstructions.size()) return;
  _instruction = _audio->onboardingInstructions[_instructionsPlayed++];
  AudioChannel::Play(_instruction);
}

Wait RiziOnboardingController::InstructionSaid() const {
  return While([this] { return _instruction->isPlaying(); });
}

void RiziOnboardingController::ShowSlide() {
  for (size_t i = 0; i < _data->paddles.size(); ++i) {
    const float x = _data->paddles[i]->greenDisk()->position().x;
    const Ref<HandUI> hand = _hands->hand(i);
    hand->StartMove(Mark::InWorld({x, -2}), Mark::InWorld({x, 2}), 3, 1.2f, {hand, &HandUI::Stop});
  }
}

void RiziOnboardingController::OnNoInputEncountered() {
  if (_instructionsPlayed == _audio->onboardingInstructions.size()) return;  // the last one ends the tutorial
  if (_logic->isEggLaunched()) _logic->PauseEggs(true);
  StartOnboardingRoutine();
}

// An egg that flies has been launched by the child, and needs no other beginning.
void RiziOnboardingController::OnTouchesInVain() {
  if (!_isStillCatching) return OnNoInputEncountered();
  AudioChannel::Play(_audio->prompt);
  ShowSlide();
}

void RiziOnboardingController::OnboardingEndVisit() {
  _hands->StopAll();
  _logic->EndRound();
  _data->isOnboardingFinished = true;
}

}  // namespace Tandrel::Rizi
