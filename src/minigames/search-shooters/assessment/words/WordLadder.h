#pragma once

#include "literacy/words/GameWordsDirectory.h"
#include "minigame/models/rounds/MinigameContentProvider.h"

namespace Tandrel::ReadingAssessor {

/// Deals words from the easiest to the hardest that the lessons teach, whatever the learner's level, and
/// none twice. A first letter never tells the answer: a written decoy begins like its target and differs in
/// one sound. So does at least one of the other pictures, and another begins alike.
class WordLadder : public MinigameContentProvider {
 public:
  /// It reaches the top after so many rounds.
  WordLadder(const TandrelDatabase::GameWordsDirectory& directory, int rungs);

  bool hasPictureRounds = false;  ///< Every other round is one.

 private:
  using Word = TandrelDatabase::GameWord;

  MinigameElementSet CreateRoundElements(int count) override;
  std::optional<Target> Climb();
  std::optional<Target> WithNeighbour(const Word& word);
  std::optional<Target> WithPictures(const Word& word);

  TandrelDatabase::GameWords _words, _used;
  const int _rungs;
  int _rung = 0;
};

}  // namespace Tandrel::ReadingAssessor
