#pragma once

#include "minigame/models/MinigameLives.h"
#include "minigame/models/rounds/TargettingMinigameContentProvider.h"
#include "minigames/search-shooters/assessment/alphabet/RoundTimer.h"
#include "minigames/search-shooters/assessment/office/GameWordsGridUI.h"
#include "minigames/search-shooters/assessment/office/SectionControllers.h"

namespace Tandrel::ReadingAssessor {

/// A letter is named, and the child has six seconds to find it among six. A right letter scores; a wrong one
/// costs a life and raises the score that is required. Time that runs out is an error that costs neither.
class AlphabetAwarenessLogic : public SectionLogic {
 public:
  static constexpr float secondsPerRound = 6;

  Ref<RoundTimer> roundTimer;
  int score = 0, requiredScore = 3;
  std::vector<LetterKey> correctLettersAnswered, wrongLettersAnswered;

  /// The grid is shown, but stays closed until the letter has been named: a finger that is still tapping
  /// after the last answer picks nothing. The timer waits for `RunTimer`.
  void SetupRound(const Target& round);
  /// Only a round's first try is timed.
  void RunTimer() { roundTimer->TogglePause(!_isFirstTry); }
  Ref<GridButton> rightButton() const { return _grid->ButtonOf(_target); }

  bool isDone() const override { return score >= requiredScore || !_lives->Get(0)->isAlive(); }
  void Close() override;

 private:
  void OnEnableModule() override;
  void VerifyChoice(GameElementRef choice);
  void ScoreDecision(bool isRight);

  Needs<GameWordsGridUI> _grid{*this};
  Needs<MinigameLives> _lives{*this};
  GameElementRef _target;
  bool _isFirstTry = false;
};

/// Draws A to Y, pass by pass, and speaks them by their names: here c and k are not alike.
class AlphabetAwarenessLettersTargettingContentProvider
    : public TargettingMinigameContentProvider<LetterKey> {
  std::vector<LetterKey> keys() override;
  GameElementRef CreateGameElement(const LetterKey& key) override;
  LetterKey DrawLetter();
  int drawCount() const { return targetPerRound + decoyPerRound; }

  std::vector<LetterKey> _letterList;
};

}  // namespace Tandrel::ReadingAssessor
