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

/// How a card turns over and flies. A new motion drops the one of its kind before, with all that was to
/// follow it.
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

/// A card with the ship's mark on its back and one element on its face.
class SnapCard : public PlayingCard {
 public:
  static constexpr Vec2 size{3.2f, 4.1f};

  SnapCard();

  virtual void InitializeView(GameElementRef gameElement) { _gameElement = std::move(gameElement); }
  /// Face down, in the middle of its pile.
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

/// A long word shrinks a little, and then the face grows to the right.
class SnapLumaglyphCard : public SnapCard {
 public:
  SnapLumaglyphCard();
  bool showsPicture() const override { return false; }
  void InitializeView(GameElementRef gameElement) override;

 private:
  const Ref<LumaglyphLayoutContainer> _word;
  const Ref<DelayedLumaglyph> _cues;
};

/// The back of a card, for those that only lie there.
Ref<Sprite> AddCardBack(const Spot& spot);

}  // namespace Tandrel::Snap
