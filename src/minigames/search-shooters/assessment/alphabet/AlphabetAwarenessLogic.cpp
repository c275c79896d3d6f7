#include "minigames/search-shooters/assessment/alphabet/AlphabetAwarenessLogic.h"
#include "foundation/collections/ListExtensions.h"
#include "minigames/search-shooters/assessment/office/Elements.h"

namespace Tandrel::ReadingAssessor {

void AlphabetAwarenessLogic::OnEnableModule() {
  Listen(_grid->onButtonSelected, &AlphabetAwarenessLogic::VerifyChoice);
  Listen(roundTimer->onTimerZero, [this] { onErrorTarget(); });
}

void AlphabetAwarenessLogic::SetupRound(const Target& round) {
  _target = round.target;
  _isFirstTry = true;
  GameElementSet options = round.decoys;
  options.push_back(_target);
  _grid->PopulateGrid(options);
  _grid->ToggleGridInteractability(false);
  _grid->Show();
  roundTimer->SetTimer(secondsPerRound);
  roundTimer->TogglePause(true);
}

void AlphabetAwarenessLogic::Close() {
  _isFirstTry = false;
  roundTimer->TogglePause(true);
  _grid->ToggleGridInteractability(false);
}

void AlphabetAwarenessLogic::VerifyChoice(GameElementRef choice) {
  Close();
  const bool isRight = choice->letterKey == _target->letterKey;
  if (!info->isOnboardingDue()) ScoreDecision(isRight);
  (isRight ? correctLettersAnswered : wrongLettersAnswered).push_back(choice->letterKey);
  Judge(isRight);
}

void AlphabetAwarenessLogic::ScoreDecision(bool isRight) {
  const Ref<Life> life = _lives->Get(0);
  if (isRight) {
    ++score;
  } else if (life->isAlive()) {
    requiredScore += 3;
    life->count(life->count() - 1);
  }
}

std::vector<LetterKey> AlphabetAwarenessLettersTargettingContentProvider::keys() {
  std::vector<LetterKey> drawn(drawCount());
  std::ranges::generate(drawn, [this] { return DrawLetter(); });
  return drawn;
}

LetterKey AlphabetAwarenessLettersTargettingContentProvider::DrawLetter() {
  const std::vector<LetterKey>& all = LetterKeyUtility::Keys();
  if (int(_letterList.size()) < drawCount())
    _letterList.insert(_letterList.end(), all.begin(), all.end() - 1);
  const int index = Random::Range(0, int(_letterList.size()) - 1);
  const LetterKey letter = _letterList[index];
  RemoveAt(_letterList, index);
  return letter;
}

GameElementRef AlphabetAwarenessLettersTargettingContentProvider::CreateGameElement(const LetterKey& key) {
  return NamedLetter(key);
}

}  // namespace Tandrel::ReadingAssessor
