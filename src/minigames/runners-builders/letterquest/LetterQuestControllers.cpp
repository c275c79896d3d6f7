#include "minigames/runners-builders/letterquest/LetterQuestControllers.h"

#include "app-frame/audio/AudioChannel.h"

namespace Tandrel::LetterQuest {

void LetterQuestMinigameController::OnEnableModule() {
  RoundFlowController::OnEnableModule();
  ListenForAnswers(_logic->onCorrectTarget, _logic->onErrorTarget);
  // Who bumps into an obstacle knows how to pull.
  Listen(_logic->data.player->onObstacleHit, [this] { inputStruggleDetector->ReportProgress(); });
}

void LetterQuestMinigameController::OnGameStartVisit() {
  _logic->SetupGame();
  LeaveGameStart();
}

Routine LetterQuestMinigameController::SetupRoutine() {
  co_await _logic->ReachSector();
  if (isClosing()) co_return;
  _logic->SetupRound(roundElements);
  lifecycle->TaskSequenceStart(_logic->taskSequenceCount());
  LeaveRoundSetup();
}

void LetterQuestMinigameController::OnFinishCorrectEvent() {
  if (_logic->isWordCompleted()) return LeaveRoundStart();
  StartRoutine(AskForNextLetter());
}

Routine LetterQuestMinigameController::AskForNextLetter() {
  co_await _logic->ReachSector();
  if (isClosing()) co_return;
  AtEndOfFrame([this] { TaskStartEvent(); });
  _logic->SpawnSectorLetters();
  StartPrompt();
}

void LetterQuestMinigameController::OnGameEndVisit() {
  RoundFlowController::OnGameEndVisit();
  _logic->CleanupGame();
}

void LetterQuestOnboardingController::OnEnableModule() {
  OnboardingFlowController::OnEnableModule();
  ListenForAnswers(_logic->onCorrectTarget, _logic->onErrorTarget);
}

void LetterQuestOnboardingController::OnboardingStartVisit() {
  _logic->SetupGame();
  StartOnboardingRoutine();
}

Routine LetterQuestOnboardingController::OnboardingTutorialRoutine() {
  co_await NextFrame();
  co_await AudioChannel::Say(_audio->instructions);
  if (!_logic->rightLetter()) {
    if (!StepRoundElements()) co_return;
    _logic->SetupRound(roundElements);
    lifecycle->TaskSequenceStart(_logic->taskSequenceCount());
  }
  StartPrompt();
  TaskStartEvent();
  _logic->ShowRightPull();
  inputStruggleDetector->Restart();
}

// Between two letters there is nothing to show.
void LetterQuestOnboardingController::OnNoInputEncountered() {
  if (_logic->rightLetter()) StartOnboardingRoutine();
}

void LetterQuestOnboardingController::OnAnswer() {
  StopOnboardingRoutine();
  StopRoutine(_question);
  _audio->instructions->Stop();
  affirmationAudio->HoldBack(_logic->SoundOutPick());
}

void LetterQuestOnboardingController::OnFinishCorrectEvent() {
  if (_logic->isWordCompleted()) return LeaveOnBoardingStart();
  _question = StartRoutine(AskForNextLetter());
}

void LetterQuestOnboardingController::OnFinishErrorEvent() {
  StartPrompt();
  _logic->ShowRightPull();
}

Routine LetterQuestOnboardingController::AskForNextLetter() {
  co_await _logic->ReachSector();
  AtEndOfFrame([this] { TaskStartEvent(); });
  _logic->SpawnSectorLetters();
  co_await AudioChannel::Say(_logic->isLastNextLetter() ? _audio->lastLetter : _audio->nextLetter);
  StartPrompt();
}

void LetterQuestOnboardingController::OnboardingEndVisit() {
  StopOnboardingRoutine();
  _logic->CleanupGame();
}

}  // namespace Tandrel::LetterQuest
