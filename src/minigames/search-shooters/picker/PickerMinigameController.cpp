#include "minigames/search-shooters/picker/PickerMinigameController.h"

#include "app-frame/audio/AudioChannel.h"

namespace Tandrel::Picker {

void PickerMinigameController::OnEnableModule() {
  RoundFlowController::OnEnableModule();
  ListenForAnswers(_logic->onCorrectTarget, _logic->onErrorTarget);
}

void PickerMinigameController::OnGameStartVisit() {
  if (!introduction) return LeaveGameStart();
  AudioChannel::Play(introduction, {this, [this] { LeaveGameStart(); }});
}

void PickerMinigameController::SetupRound() {
  _logic->SetupRound(roundElements);
  _isToBeRead = true;
  LeaveRoundSetup();
}

void PickerMinigameController::OnPromptVisit() {
  if (!_logic->isAnswered()) _logic->StopHelping();
  RoundFlowController::OnPromptVisit();
}

// The child reads the word first. A board that comes back says it, and then it isn't the child who reads.
void PickerMinigameController::OnStartVisualPrompt() {
  if (std::exchange(_isToBeRead, false)) return;
  lifecycle->MarkAnswerShown();
  _hudUI->SetHelpButtonInteractable(false);
  PlayTargetAudio(0, {this, [this] { _hudUI->SetHelpButtonInteractable(true); }});
}

// A prompt that was asked for in the moment of the right pick must not open the round again.
void PickerMinigameController::OnPromptLeave() {
  RoundFlowController::OnPromptLeave();
  if (_logic->isAnswered()) return LeaveRoundStart();
  _inputCommitmentTracker->ForgetCommittedInput();
  _hudUI->SetPromptButtonInteractable(true);
  _logic->ShowTheWay();
}

void PickerMinigameController::OnHelpScreenVisit() {
  RoundFlowController::OnHelpScreenVisit();
  _logic->StopHelping();
}

// In a narrated game the lesson's lines do the talking.
void PickerMinigameController::TakePick() {
  SetOpen(false);
  if (!isNarrative()) affirmationAudio->HoldBack(_logic->SoundOutPick());
}

void PickerMinigameController::OnFinishCorrectEvent() {
  inputStruggleDetector->Restart();
  if (!isNarrative()) return LeaveAnsweredRound();
  After(1.2f, [this] { LeaveAnsweredRound(); });  // no praise gives the baker the time to cheer
}

void PickerMinigameController::OnFinishErrorEvent() {
  _inputCommitmentTracker->ForgetCommittedInput();
  inputStruggleDetector->Restart();
  if (!isNarrative()) return StartPrompt();
  if (!flow->roundStart->isCurrent()) return;
  SetOpen(true);
  _logic->ShowTheWay();
}

void PickerMinigameController::OnStartTimeoutEvent() {
  _inputCommitmentTracker->CommitInput();  // keeps the screen locked after a pause too
  _logic->StopHelping();
  SetOpen(false);
}

void PickerMinigameController::OnRoundEndVisit() {
  After(.3f, [this] { LeaveRoundEnd(); });
}

void PickerMinigameController::SetOpen(bool value) {
  _selectionUI->canvasGroup()->interactable(value);
  _hudUI->SetPromptButtonInteractable(value);
}

void PickerMinigameController::LeaveAnsweredRound() {
  if (_logic->isAnswered()) LeaveRoundStart();
}

}  // namespace Tandrel::Picker
