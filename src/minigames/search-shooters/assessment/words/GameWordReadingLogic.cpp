#include "minigames/search-shooters/assessment/words/GameWordReadingLogic.h"

namespace Tandrel::ReadingAssessor {

using DisplayState = GameWordReadingUI::DisplayState;

void GameWordReadingLogicBase::OnEnableModule() {
  Listen(_ui->stamps->onPressed, [this](bool isYes) { VerifyChoice(isYes == _isCurrentRoundCorrect); });
  Listen(audio->onAudioPromptStart, [this] { _ui->SetDisplayState(DisplayState::Clear); });
  Listen(audio->onAudioPromptFinish, [this] { _ui->SetDisplayState(DisplayState::YesNo); });
}

void GameWordReadingLogicBase::SetupRound(const Target& round) {
  const bool isYesOrNo = !info->isOnboardingDue() && !round.decoys.empty() && !round.target->image;
  _isCurrentRoundCorrect = !isYesOrNo || DrawYes();
  envelope->word((_isCurrentRoundCorrect ? round.target : round.decoys.front())->gPCText.text());
  audio->currentRoundAudio = round.target->audio;
}

void GameWordReadingLogicBase::ShowWord(bool hasNextButton) {
  Close();
  envelope->ShowWord();
  envelope->ShowNextButton(hasNextButton);
}

void GameWordReadingLogicBase::Close() {
  audio->StopPrompt();
  _ui->SetDisplayState(DisplayState::Clear);
  envelope->ShowNextButton(false);
}

void GameWordReadingLogicBase::VerifyChoice(bool isRight) {
  Close();
  if (envelope->isShown()) envelope->ShowBack();
  if (!info->isOnboardingDue()) ++roundsScoreHasBeenConsistent;
  Judge(isRight);
}

void WordReadingLogic::OnEnableModule() {
  GameWordReadingLogicBase::OnEnableModule();
  Listen(_grid->onButtonSelected, [this](GameElementRef choice) { VerifyChoice(choice == _pictured); });
}

void WordReadingLogic::SetupRound(const Target& round) {
  GameWordReadingLogicBase::SetupRound(round);
  _pictured = round.target->image ? round.target : nullptr;
  if (!_pictured) return;
  envelope->word(_pictured->gPCText.text());
  audio->currentRoundAudio = {};
  GameElementSet choices{_pictured};
  for (const GameElementRef& decoy : round.decoys) {
    if (decoy->image) choices.push_back(decoy);
  }
  _grid->PopulateGrid(choices);
}

void WordReadingLogic::OnPromptClosed() {
  GameWordReadingLogicBase::OnPromptClosed();
  if (!_pictured) return;
  envelope->Present(false);
  _grid->ToggleGridInteractability(true);
  _grid->Present(true);
}

Ref<Button> WordReadingLogic::rightButton() const {
  if (_pictured) return _grid->ButtonOf(_pictured);
  return GameWordReadingLogicBase::rightButton();
}

void WordReadingLogic::Close() {
  GameWordReadingLogicBase::Close();
  _grid->Present(false);
}

constexpr float quickReadingSeconds = 3;

void EyeTrackingLogic::OnEnableModule() {
  GameWordReadingLogicBase::OnEnableModule();
  _originalFontSize = envelope->plainTextFontSize();
  Listen(onCorrectTarget, &EyeTrackingLogic::AdditionalCorrectHandling);
  Listen(onErrorTarget, &EyeTrackingLogic::AdditionalErrorHandling);
}

void EyeTrackingLogic::OnPromptClosed() {
  GameWordReadingLogicBase::OnPromptClosed();
  _roundReadingSpeedInSeconds = _timekeeper->promptTimeSeconds();
}

void EyeTrackingLogic::AdditionalCorrectHandling() {
  switch (_currentAdjustmentStage) {
    using enum AdjustmentStage;
    case NoMistakes:
      if (_roundReadingSpeedInSeconds < quickReadingSeconds) Resize(envelope->plainTextFontSize() / 2);
      break;
    case HasMadeMistake:
      if (_roundReadingSpeedInSeconds <= quickReadingSeconds) _currentAdjustmentStage = ReadTimeStabilized;
      break;
    case ReadTimeStabilized: Resize(envelope->plainTextFontSize() / 1.05f); break;
  }
}

void EyeTrackingLogic::AdditionalErrorHandling() {
  switch (_currentAdjustmentStage) {
    using enum AdjustmentStage;
    case NoMistakes:
      Resize(envelope->plainTextFontSize() * 1.25f);
      _currentAdjustmentStage = HasMadeMistake;
      break;
    case HasMadeMistake: break;
    case ReadTimeStabilized: Resize(envelope->plainTextFontSize() * 1.15f); break;
  }
}

void EyeTrackingLogic::Resize(float fontSize) {
  envelope->plainTextFontSize(std::min(std::max(fontSize, minimumTextPromptFontSize), _originalFontSize));
}

}  // namespace Tandrel::ReadingAssessor
