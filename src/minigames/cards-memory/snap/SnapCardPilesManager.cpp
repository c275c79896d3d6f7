#include "minigames/cards-memory/snap/SnapCardPilesManager.h"

namespace Tandrel::Snap {

void SnapCardPilesManager::ResetIncrementalValueSources() {
  incrementalCardSortingOrder->Reset();
  for (const auto& rotation : incrementalStackZRotation) rotation->Reset();
}

Ref<PlayingCard> SnapCardPilesManager::SpawnCard(size_t pileIndex) {
  const Ref<SnapCard> card = pileSpawnerConfig->pileSpawners.at(pileIndex)->Spawn<SnapCard>();
  card->object().SetParent(*cardPiles.at(pileIndex), false);
  card->InitializeTransform();
  return card;
}

void SnapCardPilesManager::Reveal(PlayingCard& dealt, size_t, const GameElementRef& element,
                                  Event<> onFaceUp) {
  SnapCard& card = *dealt.Get<SnapCard>();
  card.SetSortingOrder(openCardOrder);
  card.InitializeView(element);
  card.Reveal(std::move(onFaceUp));
}

void SnapCardPilesManager::Discard(PlayingCard& dealt, Event<> onLanded) {
  SnapCard& card = *dealt.Get<SnapCard>();
  card.SetSortingOrder(incrementalCardSortingOrder->value());
  card.Discard(discardPile->position(), randomDiscardZRotation->value(), std::move(onLanded));
}

void SnapCardPilesManager::Award(PlayingCard& dealt, int playerIndex) {
  dealt.Get<SnapCard>()->Discard(playerPiles.at(playerIndex)->position(),
                                 incrementalStackZRotation.at(playerIndex)->value());
}

}  // namespace Tandrel::Snap
