#pragma once

#include <array>

#include "engine/core/Component.h"
#include "foundation/variables/GenericReference.h"
#include "minigame/models/rounds/GameElement.h"

namespace Tandrel::Snap {

inline constexpr int learner = 0, opponent = 1;

/// The way of the cards through one deal: from the two draw piles in turn to the discard pile, and after a
/// snap all together to one player. A derived class says how its kind of card comes and moves.
template <class CardType>
class CardPiles : public Component {
 public:
  /// Cards stay the children of these, wherever they lie.
  std::array<Ref<SceneObject>, 2> cardPiles;
  IntReference pileBuildingUpCount = 4;

  Event<> onCardRevealed;
  Event<> onCardDiscarded;   ///< Only for cards that land while a snap is being collected.
  Event<> onPileBuildingUp;  ///< With each discard from that count on.

  /// In the order of the deck; the last two are those to be seen.
  const std::vector<Ref<CardType>>& activeCards() const { return _activeCards; }
  /// Those two, the left one first.
  std::array<Ref<CardType>, 2> pair() const {
    const size_t count = _activeCards.size();
    return {_activeCards.at((count - 1) / 2 * 2), _activeCards.at(count / 2 * 2 - 1)};
  }
  /// Whether a pair lies face up.
  bool canSnap() const { return !_activeCards.empty() && _revealedCount == _activeCards.size(); }

  /// Lays one card face down on each pile.
  void Initialize(GameElementSet gameElements) {
    _gameElements = std::move(gameElements);
    _activeCards.clear();
    _revealedCount = 0;
    for (size_t pile = 0; pile < cardPiles.size(); ++pile) _activeCards.push_back(SpawnCard(pile));
  }

  /// Turns the next card, after the older of a pair has made room for it. Nothing once the deck is used up.
  void RevealCard() {
    if (_activeCards.empty() || _revealedCount >= _gameElements.size()) return;
    if (canSnap()) return MakeRoom();
    CardType& card = *_activeCards[_revealedCount];
    if (IsBusy(card)) return;
    Reveal(card, _revealedCount, _gameElements[_revealedCount], {this, &CardPiles::OnCardFlippedFront});
  }

  /// Gives that player every card of the deal; nothing unless a pair lies face up.
  void Snap(int playerIndex) {
    if (!canSnap()) return;
    _winner = playerIndex;
    for (size_t card = _activeCards.size() - 2; card < _activeCards.size(); ++card) {
      _discardedCards.push_back(_activeCards[card]);
      Discard(*_activeCards[card], {this, &CardPiles::OnCardDiscard});
    }
    _activeCards.clear();
  }

  /// Takes all cards off the table, also those that have been won.
  void ForceCleanCardPiles() {
    for (const Ref<SceneObject>& pile : cardPiles) {
      for (const Ref<CardType>& card : pile->GetAllBelow<CardType>()) card->object().Destroy();
    }
    _activeCards.clear();
    ForgetDiscards();
  }

 private:
  /// Face down on that pile.
  virtual Ref<CardType> SpawnCard(size_t pileIndex) = 0;
  virtual bool IsBusy(const CardType&) const { return false; }
  virtual void Reveal(CardType& card, size_t index, const GameElementRef& element, Event<> onFaceUp) = 0;
  virtual void Discard(CardType& card, Event<> onLanded) = 0;
  virtual void Award(CardType& card, int playerIndex) = 0;

  void MakeRoom() {
    const Ref<CardType> older = _activeCards[_activeCards.size() - 2];
    if (IsBusy(*older)) return;
    _discardedCards.push_back(older);
    Discard(*older, {this, [this] {
                       RevealCard();
                       OnCardDiscard();
                     }});
    if (int(_discardedCards.size()) >= pileBuildingUpCount) onPileBuildingUp();
    _activeCards.push_back(SpawnCard(_revealedCount % cardPiles.size()));
  }

  void OnCardFlippedFront() {
    ++_revealedCount;
    onCardRevealed();
  }

  void OnCardDiscard() {
    ++_landedCount;
    if (!_winner) return;
    if (_landedCount == _discardedCards.size()) {
      for (const Ref<CardType>& card : _discardedCards) Award(*card, *_winner);
      ForgetDiscards();
    }
    onCardDiscarded();
  }

  void ForgetDiscards() {
    _discardedCards.clear();
    _landedCount = 0;
    _winner.reset();
  }

  GameElementSet _gameElements;
  std::vector<Ref<CardType>> _activeCards, _discardedCards;
  size_t _revealedCount = 0, _landedCount = 0;
  std::optional<int> _winner;  // while a snap is being collected
};

}  // namespace Tandrel::Snap
