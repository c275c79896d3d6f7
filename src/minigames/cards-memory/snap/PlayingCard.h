#pragma once

#include "engine/core/Component.h"
#include "minigame/models/rounds/GameElement.h"

namespace Tandrel::Snap {

/// What the rules and the piles need of a card, however it is drawn and moved.
class PlayingCard : public Component {
 public:
  /// The element on the card's face; empty until the card is first turned over.
  const GameElementRef& gameElement() const { return _gameElement; }
  /// Whether the face shows the element's picture rather than its word.
  virtual bool showsPicture() const = 0;

  /// Holds back the card's discard for `seconds`. Meanwhile it hops if it matches, and shakes if it doesn't.
  void Linger(float seconds, bool isMatch);
  /// Runs `action` when the card has stopped lingering, or at once if it isn't lingering.
  void AfterLingering(Event<> action);

 protected:
  GameElementRef _gameElement;

 private:
  /// The object that hops or shakes while the card lingers. It must rest at local position zero.
  virtual SceneObject& lingeringPart() = 0;

  bool _isLingering = false;
};

}  // namespace Tandrel::Snap
