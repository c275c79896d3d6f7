#pragma once

#include "foundation/movement/AnimationController.h"
#include "minigames/cards-memory/snap/PlayingCard.h"

namespace Engine {
class SortingGroup;
class Sprite;
}  // namespace Engine

namespace Tandrel::Snap {

class CardViewProcessor;

/// A card made of one sprite, whose picture is swapped halfway through each flip. While it is face up, its
/// only child is the view of its element. A new flip stops the running one.
class Card : public PlayingCard {
 public:
  Card();

  PictureRef frontSprite, backSprite;
  int normalSortingOrder = 0;
  IntReference animatingSortingOrder = 1;  ///< The drawing order once it has been discarded.
  float halfFlipAnimationDuration = .125f;
  float halfFlipYPositionOffset = .5f;
  float normalYRotation = 0, halfFlipYRotation = 90;
  Vec3 originalPosition, originalRotation, originalScale{1, 1, 1};  ///< The pose that `Reuse` restores.

  const Ref<Sprite> sprite;
  /// The controller's default animation takes the card to the discard pile.
  const Ref<ObjectSpriteAnimationController> animationController;

  Event<Ref<Card>> onDiscarded;

  bool showsPicture() const override;
  bool IsAnimating() const { return _flip && _flip->isRunning(); }

  void SetFront();
  void SetBack();
  void FlipFront(Event<> onComplete = {});
  void FlipFront(Ref<CardViewProcessor> processor, GameElementRef gameElement, Event<> onComplete = {});
  void FlipBack(Event<> onComplete = {});
  /// Turns face down on its way to the discard pile.
  void Discard();
  void Reuse();

 private:
  SceneObject& lingeringPart() override { return object(); }
  void Flip(std::optional<float> lift, Event<> onFlip, Event<> onComplete);
  Routine AnimateFlip(std::optional<float> lift, Event<> onFlip, Event<> onComplete);
  void DiscardView();
  void ShowBack();

  const Ref<SortingGroup> _sortingGroup;
  Ref<CardViewProcessor> _viewProcessor;
  bool _isViewActive = false;
  RoutineHandle _flip;
};

}  // namespace Tandrel::Snap
