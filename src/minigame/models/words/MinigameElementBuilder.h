#pragma once

#include "minigame/models/words/BuilderToken.h"
#include "minigame/models/words/IGameWordsDirectorySource.h"

namespace Tandrel {

/// Makes rounds of the words that a `BuilderToken` draws. A word is skipped if its picture or recording can't
/// be loaded, or if it has too few decoys.
struct MinigameElementBuilder {
  IntReference targetPerRound = 1;
  IntReference decoyPerRound = 0;  ///< The number of decoys for each target.
  GameWordType gameWordType = GameWordType::GameWords;
  std::function<void()> onCreate;  ///< Called for each element that is made.

  int CalculateTotalElementsToLoad(int roundCount) const {
    return roundCount * targetPerRound * (decoyPerRound + 1);
  }

  // Both tasks may outlive the builder. They fail when every word is skipped.
  Task<RoundElements> BuildRandomRoundElementsAsync(std::shared_ptr<BuilderToken> token) const;
  Task<RoundElements> BuildLinearRoundElementsAsync(std::shared_ptr<BuilderToken> token) const;
};

}  // namespace Tandrel
