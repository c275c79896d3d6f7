#pragma once

#include "foundation/pool/Pool.h"
#include "minigames/cards-memory/snap/CardPiles.h"
#include "minigames/cards-memory/snap/sprite-cards/Card.h"
#include "minigames/cards-memory/snap/sprite-cards/CardViewProcessor.h"

namespace Tandrel::Snap {

/// Takes cards from its pool; while it is enabled, the processors' views come from there too.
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

/// What carries a card to one player's pile.
struct CardAnimationSequenceCollection {
  AnimationSequence animations;
};

/// Piles of sprite cards. A card that is turning holds up the next one.
class InGameElementsManager : public CardPiles {
 public:
  const Ref<SnapSpawner> spawner = GetOrAttach<SnapSpawner>();
  std::array<CardAnimationSequenceCollection, 2> cardStockPileAnimationSequenceCollections;  ///< By player.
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
