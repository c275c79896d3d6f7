#include "minigames/cards-memory/snap/CardPiles.h"

namespace Tandrel::Snap {

std::array<Ref<PlayingCard>, 2> CardPiles::pair() const {
  const size_t count = _activeCards.size();
  return {_activeCards.at((count - 1) / 2 * 2), _activeCards.at(count / 2 * 2 - 1)};
}

void CardPiles::Initialize(GameElementSet gameElements) {
  _gameElements = std::move(gameElements);
  _activeCards.clear();
  _revealedCount = 0;
  for (size_t pile = 0; pile < cardPiles.size(); ++pile) _activeCards.push_back(SpawnCard(pile));
}

void CardPiles::RevealCard() {
  if (_activeCards.empty() || _revealedCount >= _gameElements.size()) return;
  if (canSnap()) return MakeRoom();
  PlayingCard& card = *_activeCards[_revealedCount];
  if (IsBusy(card)) return;
  Reveal(card, _revealedCount, _gameElements[_revealedCount], {this, &CardPiles::OnCardFlippedFront});
}

void CardPiles::Snap(int playerIndex) {
  if (!canSnap()) return;
  _winner = playerIndex;
  for (size_t card = _activeCards.size() - 2; card < _activeCards.size(); ++card) {
    SendToDiscardPile(_activeCards[card], {this, &CardPiles::OnCardDiscard});
  }
  _activeCards.clear();
}

void CardPiles::ForceCleanCardPiles() {
  for (const Ref<SceneObject>& pile : cardPiles) {
    for (const Ref<PlayingCard>& card : pile->GetAllBelow<PlayingCard>()) card->object().Destroy();
  }
  _activeCards.clear();
  ForgetDiscards();
}

void CardPiles::MakeRoom() {
  const Ref<PlayingCard> older = _activeCards[_activeCards.size() - 2];
  if (IsBusy(*older)) return;
  const auto revealNext = [this] {
    RevealCard();
    OnCardDiscard();
  };
  SendToDiscardPile(older, {this, revealNext});
  if (int(_discardedCards.size()) >= pileBuildingUpCount) onPileBuildingUp();
  _activeCards.push_back(SpawnCard(_revealedCount % cardPiles.size()));
}

void CardPiles::SendToDiscardPile(Ref<PlayingCard> card, Event<> onLanded) {
  _discardedCards.push_back(card);
  card->AfterLingering({this, [=, this] { Discard(*card, onLanded); }});
}

void CardPiles::OnCardFlippedFront() {
  ++_revealedCount;
  onCardRevealed();
}

void CardPiles::OnCardDiscard() {
  ++_landedCount;
  if (!_winner) return;
  if (_landedCount == _discardedCards.size()) {
    for (const Ref<PlayingCard>& card : _discardedCards) Award(*card, *_winner);
    ForgetDiscards();
  }
  onCardDiscarded();
}

void CardPiles::ForgetDiscards() {
  _discardedCards.clear();
  _landedCount = 0;
  _winner.reset();
}

}  // namespace Tandrel::Snap
