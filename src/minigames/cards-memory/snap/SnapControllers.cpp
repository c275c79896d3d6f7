#include "minigames/cards-memory/snap/SnapControllers.h"

#include <ranges>

#include "app-frame/audio/AudioChannel.h"
#include "engine/ui/Button.h"

namespace Tandrel::Snap {

void SnapMinigameController::OnEnableModule() {
  RoundFlowController::OnEnableModule();
  ListenForAnswers(_logic->onCorrectSnap, _logic->onErrorSnap);
  Listen(_logic->onMissedSnap, &SnapMinigameController::OnMissedSnap);
  Listen(_logic->piles().onCardRevealed, &SnapMinigameController::ShowTheWay);
  Listen(_logic->snapUI->onDrawButtonClicked, &SnapMinigameController::ShowTheWay);
  Listen(_logic->snapUI->onSnapButtonClicked, &SnapMinigameController::ShowTheWay);
  Listen(_quickHelp->onInstructionsPlayed, [this] {
    _showsTheWay = true;
    ShowTheWay();
  });
}

void SnapMinigameController::OnGameStartVisit() {
  if (!StepRoundElements()) return;
  AudioChannel::Play(_logic->audio->gameStart);
  _logic->piles().ResetIncrementalValueSources();
  _logic->piles().ForceCleanCardPiles();
  LeaveGameStart();
}

void SnapMinigameController::OnRoundSetupVisit() {
  _lostDeals = 0;
  _showsTheWay = false;
  _logic->SetupRound(roundElements);
  lifecycle->TaskSequenceStart(1);
  LeaveRoundSetup();
}

// The prompt that opens a round is silent. The speaker button names the pictures on the table, but never a
// word: that is for the child to read.
void SnapMinigameController::OnStartCustomPrompt() {
  if (!lifecycle->hasTaskStarted()) return;
  AudioClips names;
  for (const Ref<PlayingCard>& card :
       _logic->piles().activeCards() | std::views::reverse | std::views::take(2)) {
    if (card->gameElement() && card->showsPicture()) names.push_back(card->gameElement()->audio);
  }
  if (names.empty()) return AudioChannel::Play(_logic->audio->turnACard);
  AudioChannel::PlayInARow(baseAudio->runtimeVOX(), names);
}

void SnapMinigameController::OnMissedSnap(float namingSeconds) {
  _logic->audio->missedSnap->delay = namingSeconds;
  AudioChannel::Play(_logic->audio->missedSnap, {this, &SnapMinigameController::DealAgain});
}

void SnapMinigameController::DealAgain() {
  if (isClosing()) return;
  _logic->SetupRound(roundElements);
  inputStruggleDetector->Restart();
  _showsTheWay |= ++_lostDeals > 1;
  ShowTheWay();
}

GameElementSet SnapMinigameController::AnsweredElements() const { return {_logic->snapped()}; }

void SnapMinigameController::OnStartTimeoutEvent() {
  _logic->snapUI->SetInteractability(false);
  _handUI->StopAll();
}

void SnapMinigameController::ShowTheWay() {
  const SnapMinigameUI& screen = *_logic->snapUI;
  const auto buttons = _logic->IsSnap() ? screen.snapButtons() : std::vector{screen.drawButton()};
  if (!_showsTheWay || !buttons.front()->interactable() || isClosing()) return _handUI->StopAll();
  lifecycle->MarkAnswerShown();
  std::vector<Mark> marks;
  for (const Ref<Button>& button : buttons) marks.push_back(_handUI->WithOffset(button));
  _handUI->PointAt(marks);
}

void SnapOnboardingController::OnEnableModule() {
  OnboardingFlowController::OnEnableModule();
  ListenForAnswers(_logic->onCorrectSnap, _logic->onErrorSnap);
  Listen(_logic->piles().onCardRevealed, &SnapOnboardingController::OnCardRevealed);
  Listen(_snapUI->onDrawButtonClicked, &SnapOnboardingController::OnDrawButtonClicked);
  Listen(_snapUI->onSnapButtonClicked, &SnapOnboardingController::OnSnapButtonClicked);
}

void SnapOnboardingController::OnboardingStartVisit() {
  _step = Welcome;
  if (!StepRoundElements()) return;
  _handUI->Show();
  _logic->data->isOnboardingFinished = false;
  _logic->SetupRound(roundElements, true);
  PlayAudioInstruction({this, &SnapOnboardingController::AskForFirstDraw});
}

void SnapOnboardingController::AskForFirstDraw() {
  _step = FirstDraw;
  PointAtButton();
  _snapUI->ShowDrawButton();
  After(1, [this] {
    if (_step == FirstDraw) PlayAudioInstruction({this, [this] { inputStruggleDetector->Restart(); }});
  });
}

void SnapOnboardingController::OnDrawButtonClicked() {
  _snapUI->HideDrawButton();
  _handUI->StopAll();
}

void SnapOnboardingController::OnCardRevealed() {
  _logic->SetButtonsInteractable(false);
  _step = _logic->canSnap() ? Slap : SecondDraw;
  if (_step == SecondDraw) {
    PointAtButton();
    OpenButton();
    return PlayAudioInstruction();
  }
  _snapUI->ShowSnapButtons();  // still closed, since the line names them
  PlayAudioInstruction({this, [this] {
                          TaskStartEvent();
                          PointAtButton();
                          OpenButton();
                        }});
}

void SnapOnboardingController::OnSnapButtonClicked() {
  _step = Farewell;
  _handUI->StopAll();
}

void SnapOnboardingController::OnFinishCorrectEvent() {
  Conclude(_logic->audio->onboardingInstructions[_step]);
}

void SnapOnboardingController::OnboardingEndVisit() {
  _handUI->Hide();
  _logic->data->isOnboardingFinished = true;
}

Routine SnapOnboardingController::OnboardingTutorialRoutine() {
  co_await NextFrame();
  const bool isChildsTurn =
      _step == Slap ? lifecycle->hasTaskStarted() : _step != Welcome && _snapUI->drawButton()->interactable();
  if (!isChildsTurn) co_return;
  inputStruggleDetector->SetActive(false);
  _logic->SetButtonsInteractable(false);
  PointAtButton();
  PlayAudioInstruction({this, &SnapOnboardingController::OpenButton});
}

void SnapOnboardingController::OpenButton() {
  if (_step == Slap) {
    _snapUI->ShowSnapButtons();
    _snapUI->SetSnapButtonInteractability(true);
  } else {
    _snapUI->ShowDrawButton();
    _snapUI->SetDrawButtonInteractability(true);
  }
  inputStruggleDetector->Restart();
}

void SnapOnboardingController::PointAtButton() {
  const auto buttons = _step == Slap ? _snapUI->snapButtons() : std::vector{_snapUI->drawButton()};
  for (size_t hand = 0; hand < buttons.size(); ++hand) {
    _handUI->hand(hand).StartPoint(_handUI->WithOffset(buttons[hand]), 5);
  }
}

void SnapOnboardingController::PlayAudioInstruction(const Event<>& onComplete) {
  AudioChannel::Play(_logic->audio->onboardingInstructions[_step], onComplete);
}

}  // namespace Tandrel::Snap
