#pragma once

#include <array>

#include "engine/input/Pointer.h"
#include "foundation/variables/GenericReference.h"
#include "minigames/cards-memory/snap/PlayingCard.h"

namespace Tandrel::Snap {

/// The player indices. Two children who play together are both the `learner`.
inline constexpr int learner = 0, opponent = 1;

/// Takes the cards through one deal: from the two draw piles in turn to the discard pile, and after a snap
/// all together to one player. A derived class spawns and moves its own kind of card.
class CardPiles : public Component, public IPointerHandler {
 public:
  /// The two draw piles. A card stays the child of its draw pile, wherever it lies.
  std::array<Ref<SceneObject>, 2> cardPiles;
  IntReference pileBuildingUpCount = 4;

  Event<> onCardRevealed;
  Event<> onCardDiscarded;   ///< Raised only for cards that land while a snap is being collected.
  Event<> onPileBuildingUp;  ///< Raised for each discard of a deal from the `pileBuildingUpCount`th on.
  Event<> onTouched;         ///< A finger came down within the object's bounds, or on an open card.

  /// The cards dealt so far, in the deck's order. The last two lie on the draw piles.
  const std::vector<Ref<PlayingCard>>& activeCards() const { return _activeCards; }
  /// The two cards on the draw piles, the left one first.
  std::array<Ref<PlayingCard>, 2> pair() const;
  /// Whether two cards lie face up, matching or not.
  bool canSnap() const { return !_activeCards.empty() && _revealedCount == _activeCards.size(); }

  /// Begins a deal of this deck with one card face down on each draw pile.
  void Initialize(GameElementSet gameElements);
  /// Turns the next card over; if two lie face up, it first discards the older. Does nothing once the deck is
  /// used up.
  void RevealCard();
  /// Gives that player every card of the deal. Does nothing unless `canSnap`.
  void Snap(int playerIndex);
  /// Takes all cards off the table, also those that have been won.
  void ForceCleanCardPiles();
  /// Restarts the drawing orders and angles that count up from card to card.
  virtual void ResetIncrementalValueSources() {}

 private:
  /// Lays a new card face down on that draw pile.
  virtual Ref<PlayingCard> SpawnCard(size_t pileIndex) = 0;
  virtual bool IsBusy(const PlayingCard&) const { return false; }
  virtual void Reveal(PlayingCard& card, size_t index, const GameElementRef& element, Event<> onFaceUp) = 0;
  virtual void Discard(PlayingCard& card, Event<> onLanded) = 0;
  virtual void Award(PlayingCard& card, int playerIndex) = 0;

  void OnPointerDown(Pointer&) override { onTouched(); }
  void MakeRoom();
  void SendToDiscardPile(Ref<PlayingCard> card, Event<> onLanded);
  void OnCardFlippedFront();
  void OnCardDiscard();
  void ForgetDiscards();

  GameElementSet _gameElements;
  std::vector<Ref<PlayingCard>> _activeCards, _discardedCards;
  size_t _revealedCount = 0, _landedCount = 0;
  std::optional<int> _winner;  // set only while a snap is being collected
};

}  // namespace Tandrel::Snap
