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

void InGameElementsManager::Initialize(CardViewProcessors cardViewProcessors, GameElementSet gameElements) {
  _cardViewProcessors = std::move(cardViewProcessors);
  CardPiles::Initialize(std::move(gameElements));
}

Ref<Card> InGameElementsManager::SpawnCard(size_t pileIndex) {
  const Ref<Card> card = spawner->SpawnCard();
  card->object().SetParent(*cardPiles.at(pileIndex), false);
  card->Reuse();
  return card;
}

void InGameElementsManager::Reveal(Card& card, size_t index, const GameElementRef& element,
                                   Event<> onFaceUp) {
  card.FlipFront(_cardViewProcessors.at(index % cardPiles.size()), element, std::move(onFaceUp));
}

void InGameElementsManager::Discard(Card& card, Event<> onLanded) {
  card.onDiscarded.Once({this, [onLanded = std::move(onLanded)] { onLanded(); }});
  card.Discard();
}

void InGameElementsManager::Award(Card& card, int playerIndex) {
  card.animationController->Play(cardStockPileAnimationSequenceCollections.at(playerIndex).animations);
}

void CanSnapValueSource::AssignInGameElementsManager(Ref<InGameElementsManager> manager) {
  _manager = manager;
  didSnap = false;
}

}  // namespace Tandrel::Snap
