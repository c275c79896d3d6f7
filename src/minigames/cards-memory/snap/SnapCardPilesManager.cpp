#include "minigames/cards-memory/snap/SnapCardPilesManager.h"

namespace Tandrel::Snap {

void SnapCardPilesManager::ResetIncrementalValueSources() {
  incrementalCardSortingOrder->Reset();
  for (const auto& rotation : incrementalStackZRotation) rotation->Reset();
}

Ref<SnapCard> SnapCardPilesManager::SpawnCard(size_t pileIndex) {
  const Ref<SnapCard> card = pileSpawnerConfig->pileSpawners.at(pileIndex)->Spawn<SnapCard>();
  card->object().SetParent(*cardPiles.at(pileIndex), false);
  card->InitializeTransform();
  return card;
}

void SnapCardPilesManager::Reveal(SnapCard& card, size_t, const GameElementRef& element, Event<> onFaceUp) {
  card.SetSortingOrder(openCardOrder);
  card.InitializeView(element);
  card.Reveal(std::move(onFaceUp));
}

void SnapCardPilesManager::Discard(SnapCard& card, Event<> onLanded) {
  card.SetSortingOrder(incrementalCardSortingOrder->value());
  card.Discard(discardPile->position(), randomDiscardZRotation->value(), std::move(onLanded));
}

void SnapCardPilesManager::Award(SnapCard& card, int playerIndex) {
  card.Discard(playerPiles.at(playerIndex)->position(), incrementalStackZRotation.at(playerIndex)->value());
}

}  // namespace Tandrel::Snap
