#include "minigames/cards-memory/finger-dance/FingerDanceTwoPlayerMinigameController.h"

#include <algorithm>

#include "app-frame/audio/AudioChannel.h"

namespace Tandrel::FingerDance {

using Race = FingerDanceTwoPlayerMinigameController;

void Race::OnEnableModule() {
  RoundFlowController::OnEnableModule();
  for (Player& player : players) {
    Listen(player.group->onSequenceElementSelected,
           [this, &player](int index) { SequenceElementSelected(player, index); });
  }
  Listen(inputStruggleDetector->onNoInput, [this] {
    _showsTheWay = true;
    ShowTheWay();
  });
}

// The race has no tutorial, so its rules are said before the first round.
void Race::OnGameStartVisit() {
  if (!StepRoundElements()) return;
  for (const Player& player : players) {
    player.group->SetGameElements(roundElements, HalfGarland::capacity);
    player.group->SetShown(true);
  }
  _sequence.Setup(players[0].group->count());
  SetInteractable(false);
  const auto rules =
      gameMode == GameMode::Normal ? _audio->raceInstructions : _audio->listeningRaceInstructions;
  AudioChannel::Play(rules, {this, &FlowController::LeaveGameStart});
}

Routine Race::PlaySequenceRoutine() {
  SetInteractable(false);
  _showsTheWay = false;
  for (Player& player : players) {
    player.state = PlayerState::Answering;
    player.sequenceAnswerIndex = 0;
    player.group->SetShown(true);
    player.barrel->mood = Barrel::Mood::Watching;
    player.barrel->Show(0, _sequence.count());
  }
  co_await _audio->Sing(_sequence, {players[0].group, players[1].group}, gameMode == GameMode::Normal);
  LeavePrompt();
}

void Race::StopCustomPrompt() { StopRoutine(_promptRoutine); }

void Race::OnStartTimeoutEvent() {
  StopCustomPrompt();
  SetInteractable(false);
  _hands->StopAll();
}

void Race::SetInteractable(bool value) {
  for (const Player& player : players) player.group->SetInteractable(value);
  _hudUI->SetPromptButtonActive(value);
  _hudUI->SetHelpButtonActive(value);
}

void Race::SequenceElementSelected(Player& player, int index) {
  SequenceElement& element = player.group->GetSequenceElement(index);
  const bool isRight = index == _sequence[player.sequenceAnswerIndex];
  element.Play(isRight);
  inputStruggleDetector->Restart();
  if (isRight) {
    _audio->Echo(element);
    player.barrel->Show(++player.sequenceAnswerIndex, _sequence.count());
    if (player.sequenceAnswerIndex < _sequence.count()) return ShowTheWay();
  }
  AudioChannel::Play(isRight ? _audio->completeSequence : _audio->wrongSequence);
  player.state = isRight ? PlayerState::CorrectAnswer : PlayerState::WrongAnswer;
  player.barrel->mood = isRight ? Barrel::Mood::Glad : Barrel::Mood::Ducking;
  player.group->SetInteractable(false);
  ShowTheWay();
  _hudUI->SetPromptButtonActive(false);  // a replay would wipe out this player's result
  if (!std::ranges::count(players, PlayerState::Answering, &Player::state)) StartRoutine(Decide());
}

void Race::ShowTheWay() {
  std::vector<Mark> next;
  for (const Player& player : players) {
    if (!_showsTheWay || player.state != PlayerState::Answering) continue;
    const SequenceElement& element = player.group->GetSequenceElement(_sequence[player.sequenceAnswerIndex]);
    next.push_back(_hands->WithOffset(Mark::InWorld(element.middle())));
  }
  _hands->PointAt(next);
}

Routine Race::Decide() {
  const auto right = std::ranges::count(players, PlayerState::CorrectAnswer, &Player::state);
  const bool isLast = right == 2 && lifecycle->hasGracePeriodStarted();
  co_await Seconds(1);
  if (right == 1 || isLast) {
    co_await Celebrate();
    _sequence.Setup(players[0].group->count());
  } else if (right == 2) {
    _sequence.AddEntry();
  } else {
    _sequence.SubtractEntry();
  }
  if (isLast) flow->isLastRound = true;
  LeaveRoundStart();
}

Routine Race::Celebrate() {
  for (const Player& player : players) {
    player.barrel->mood = Barrel::Mood::Glad;  // the loser cheers too
    player.group->SetShown(player.state != PlayerState::CorrectAnswer);
  }
  co_await Seconds(.3);
  for (const Player& player : players) {
    if (player.state == PlayerState::CorrectAnswer) player.fireworks->PlayFireworks(_sequence.count());
  }
  co_await While([this] {
    return players[0].fireworks->IsFireworksPlaying() || players[1].fireworks->IsFireworksPlaying();
  });
  co_await Seconds(1);
}

}  // namespace Tandrel::FingerDance
