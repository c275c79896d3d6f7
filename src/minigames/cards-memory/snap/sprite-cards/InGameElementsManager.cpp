#include "minigames/cards-memory/snap/sprite-cards/InGameElementsManager.h"

namespace Tandrel::Snap {

void SnapSpawner::OnEnabled() {
  for (const Ref<CardViewProcessor>& processor : cardViewProcessors) {
    processor->OnSpawnView = [pool = pool](const Ref<SceneObject>& original) {
      return pool->Spawn(original);
    };
    processor->OnDespawnView = [pool = pool](const Ref<SceneObject>& view) { pool->Despawn(view); };
  }
}

void SnapSpawner::OnDisabled() {
  for (const Ref<CardViewProcessor>& processor : cardViewProcessors) {
    processor->OnSpawnView = nullptr;
    processor->OnDespawnView = nullptr;
  }
}

Ref<PlayingCard> InGameElementsManager::SpawnCard(size_t pileIndex) {
  const Ref<Card> card = spawner->SpawnCard();
  card->object().SetParent(*cardPiles.at(pileIndex), false);
  card->Reuse();
  return card;
}

void InGameElementsManager::Reveal(PlayingCard& card, size_t index, const GameElementRef& element,
                                   Event<> onFaceUp) {
  card.Get<Card>()->FlipFront(cardViewProcessors.at(index % cardPiles.size()), element, std::move(onFaceUp));
}

void InGameElementsManager::Discard(PlayingCard& dealt, Event<> onLanded) {
  Card& card = *dealt.Get<Card>();
  card.onDiscarded.Once({this, [onLanded = std::move(onLanded)] { onLanded(); }});
  card.Discard();
}

void InGameElementsManager::Award(PlayingCard& card, int playerIndex) {
  card.Get<Card>()->animationController->Play(
      cardStockPileAnimationSequenceCollections.at(playerIndex).animations);
}

void CanSnapValueSource::AssignInGameElementsManager(Ref<InGameElementsManager> manager) {
  _manager = manager;
  didSnap = false;
}

}  // namespace Tandrel::Snap
