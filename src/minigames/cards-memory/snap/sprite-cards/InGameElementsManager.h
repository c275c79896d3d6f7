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
class InGameElementsManager : public CardPiles<Card> {
 public:
  const Ref<SnapSpawner> spawner = GetOrAttach<SnapSpawner>();
  std::array<CardAnimationSequenceCollection, 2> cardStockPileAnimationSequenceCollections;  ///< By player.

  /// The processors show the elements in turn.
  void Initialize(CardViewProcessors cardViewProcessors, GameElementSet gameElements);

 private:
  Ref<Card> SpawnCard(size_t pileIndex) override;
  bool IsBusy(const Card& card) const override { return card.IsAnimating(); }
  void Reveal(Card& card, size_t index, const GameElementRef& element, Event<> onFaceUp) override;
  void Discard(Card& card, Event<> onLanded) override;
  void Award(Card& card, int playerIndex) override;

  CardViewProcessors _cardViewProcessors;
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
