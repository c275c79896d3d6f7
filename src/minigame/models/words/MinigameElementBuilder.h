#pragma once

#include "minigame/models/words/BuilderToken.h"
#include "minigame/models/words/IGameWordsDirectorySource.h"

namespace Tandrel {

/// Makes rounds of the words that a token draws. A target is whole or not there: a word whose picture or
/// recording can't be had, or that has too few decoys, gives way to the next one.
struct MinigameElementBuilder {
  IntReference targetPerRound = 1;
  IntReference decoyPerRound = 0;  ///< For each target.
  GameWordType gameWordType = GameWordType::GameWords;
  std::function<void()> onCreate;  ///< For each element that is made.

  int CalculateTotalElementsToLoad(int roundCount) const {
    return roundCount * targetPerRound * (decoyPerRound + 1);
  }

  // Both go on without the builder, and fail when no word makes a whole target.
  Task<RoundElements> BuildRandomRoundElementsAsync(std::shared_ptr<BuilderToken> token) const;
  Task<RoundElements> BuildLinearRoundElementsAsync(std::shared_ptr<BuilderToken> token) const;
};

}  // namespace Tandrel
