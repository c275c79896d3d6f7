#pragma once

#include "foundation/variables/GenericReference.h"
#include "minigames/cards-memory/snap/Deck.h"

namespace Tandrel::Snap {

/// Deals decks from a set of its own or from a round, and keeps the last.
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
