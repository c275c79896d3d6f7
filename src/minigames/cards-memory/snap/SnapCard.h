#pragma once

#include "app-frame/juice/JuiceMachine.h"
#include "minigames/cards-memory/snap/PlayingCard.h"

namespace Engine {
class Panel;
class SortingGroup;
class Sprite;
}  // namespace Engine

namespace Zelmor {
class DelayedLumaglyph;
class LumaglyphLayoutContainer;
}  // namespace Zelmor

namespace Tandrel::Snap {

/// The motions of a `SnapCard`. A new turn, move or scaling cancels the running one of the same kind, whose
/// completion is then never called.
class SnapCardJuice : public Component {
 public:
  static constexpr float revealDuration = .25f, discardDuration = .5f;

  void Reveal(Event<> onComplete = {});
  void Discard(Vec3 pilePosition, Vec3 angle, Event<> onComplete = {});

 private:
  void Rotate(Vec3 targetAngle, float duration, Event<> onComplete = {});
  void ScaleTo(Vec3 targetScale, float duration, Event<> onComplete = {});
  void MoveTo(Vec3 targetPosition, float duration, Event<> onComplete = {});
  void Pulse(Vec3 scale);

  JuiceMachine _rotate{*this}, _move{*this}, _scale{*this};
};

/// A card with two sides: an anchor on its back and one element on its face.
class SnapCard : public PlayingCard {
 public:
  static constexpr Vec2 size{3.2f, 4.1f};

  SnapCard();

  virtual void InitializeView(GameElementRef gameElement) { _gameElement = std::move(gameElement); }
  /// Lays the card face down in the middle of its pile.
  void InitializeTransform();
  void Reveal(Event<> onComplete = {}) { _cardJuice->Reveal(std::move(onComplete)); }
  /// Flies to that position and lands face down.
  void Discard(Vec3 discardPilePosition, float zAngle, Event<> onComplete = {});
  void SetSortingOrder(int value);

 protected:
  const Ref<SceneObject> _front = Add("Front");
  const Ref<Panel> _face;

 private:
  SceneObject& lingeringPart() override { return *_front; }

  const Ref<SnapCardJuice> _cardJuice;
  const Ref<SortingGroup> _sortingGroup;
};

class SnapImageCard : public SnapCard {
 public:
  SnapImageCard();
  bool showsPicture() const override { return true; }
  void InitializeView(GameElementRef gameElement) override;

 private:
  Ref<Sprite> _sprite;
};

/// A card that shows a word. For a long word the letters shrink a little, and then the face widens to both
/// sides.
class SnapLumaglyphCard : public SnapCard {
 public:
  SnapLumaglyphCard();
  bool showsPicture() const override { return false; }
  void InitializeView(GameElementRef gameElement) override;

 private:
  const Ref<LumaglyphLayoutContainer> _word;
  const Ref<DelayedLumaglyph> _cues;
};

/// Adds the picture of a card's back; the scene also stacks these under the draw piles.
Ref<Sprite> AddCardBack(const Spot& spot);

}  // namespace Tandrel::Snap
