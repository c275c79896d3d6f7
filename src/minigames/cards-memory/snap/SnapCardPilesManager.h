#pragma once

#include "foundation/variables/ValueSources.h"
#include "minigame/framework/spawning/Spawner.h"
#include "minigames/cards-memory/snap/CardPiles.h"
#include "minigames/cards-memory/snap/SnapCard.h"

namespace Tandrel::Snap {

/// Which kind of card lies on each draw pile.
class SnapPileSpawnerConfiguration : public Asset {
 public:
  std::array<Ref<Spawner>, 2> pileSpawners;
};

/// The piles for `SnapCard`s, which move by juice machines.
class SnapCardPilesManager : public CardPiles {
 public:
  static constexpr int openCardOrder = 9'000;  ///< Draws an open card over all discarded ones.

  Ref<SnapPileSpawnerConfiguration> pileSpawnerConfig;
  Ref<SceneObject> discardPile;
  std::array<Ref<SceneObject>, 2> playerPiles;  ///< The learner's and the opponent's.

  Ref<IncrementalIntValueSource> incrementalCardSortingOrder;  ///< Lays each discard over those before.
  Ref<RandomFloatValueSource> randomDiscardZRotation;
  std::array<Ref<IncrementalFloatValueSource>, 2> incrementalStackZRotation;  ///< Fans out what is won.

  void ResetIncrementalValueSources() override;

 private:
  Ref<PlayingCard> SpawnCard(size_t pileIndex) override;
  void Reveal(PlayingCard& card, size_t index, const GameElementRef& element, Event<> onFaceUp) override;
  void Discard(PlayingCard& card, Event<> onLanded) override;
  void Award(PlayingCard& card, int playerIndex) override;
};

}  // namespace Tandrel::Snap
