#pragma once

#include "foundation/variables/GenericReference.h"
#include "minigames/cards-memory/snap/Deck.h"

namespace Tandrel::Snap {

/// Makes decks from `gameElementSet` or from a round's targets, and keeps the latest in `challengeGenerated`.
class ChallengeGenerator : public Asset {
 public:
  IntReference maximumDrawableElementsBeforeASnap = 5;
  GameElementSet gameElementSet;
  GameElementSet challengeGenerated;

  const GameElementSet& Generate(bool forcedSnap) {
    return challengeGenerated = MakeDeck(gameElementSet, maximumDrawableElementsBeforeASnap, forcedSnap);
  }
  const GameElementSet& Generate(const RoundElements& roundElements, bool forcedSnap) {
    return challengeGenerated = MakeDeck(roundElements, maximumDrawableElementsBeforeASnap, forcedSnap);
  }
};

}  // namespace Tandrel::Snap
