#pragma once

#include "foundation/pool/Pool.h"
#include "minigames/cards-memory/snap/CardPiles.h"
#include "minigames/cards-memory/snap/sprite-cards/Card.h"
#include "minigames/cards-memory/snap/sprite-cards/CardViewProcessor.h"

namespace Tandrel::Snap {

/// Spawns cards from its pool. While it is enabled, the processors take their views from that pool too.
class SnapSpawner : public Component {
 public:
  Ref<Card> cardTemplate;
  CardViewProcessors cardViewProcessors;
  const Ref<Pool> pool = GetOrAttach<Pool>();

  Ref<Card> SpawnCard() { return pool->Spawn(cardTemplate); }
  void DespawnCard(const Ref<Card>& card) { pool->Despawn(card->object()); }

 private:
  void OnEnabled() override;
  void OnDisabled() override;
};

/// The animation steps that carry a card to one player's pile.
struct CardAnimationSequenceCollection {
  AnimationSequence animations;
};

/// The piles for sprite `Card`s. `RevealCard` does nothing while the card that it would move is still
/// flipping.
class InGameElementsManager : public CardPiles {
 public:
  const Ref<SnapSpawner> spawner = GetOrAttach<SnapSpawner>();
  /// By player index.
  std::array<CardAnimationSequenceCollection, 2> cardStockPileAnimationSequenceCollections;
  CardViewProcessors cardViewProcessors;  ///< One for each draw pile, the left one first.

 private:
  Ref<PlayingCard> SpawnCard(size_t pileIndex) override;
  bool IsBusy(const PlayingCard& card) const override { return card.Get<Card>()->IsAnimating(); }
  void Reveal(PlayingCard& card, size_t index, const GameElementRef& element, Event<> onFaceUp) override;
  void Discard(PlayingCard& card, Event<> onLanded) override;
  void Award(PlayingCard& card, int playerIndex) override;
};

/// Whether a pair lies face up and nobody has slapped it yet.
class CanSnapValueSource : public BoolCustomVariable {
 public:
  bool didSnap = false;

  bool GetValue() override { return !didSnap && _manager && _manager->canSnap(); }
  void AssignInGameElementsManager(Ref<InGameElementsManager> manager);
  void UnassignInGameElementsManager() { AssignInGameElementsManager({}); }

 private:
  Ref<InGameElementsManager> _manager;
};

}  // namespace Tandrel::Snap
