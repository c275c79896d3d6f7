#pragma once

#include "engine/input/Pointer.h"
#include "literacy/lumaglyph/Lumaglyph.h"
#include "minigames/runners-builders/BuilderPiece.h"

namespace Tandrel::WordBuilder {

/// How a card moves. Each way takes over from the one before; places are those of the world.
class WordBuilderCardJuice : public Component {
 public:
  /// Flies there face down after the delay, and then turns face up.
  void Spawn(Vec3 position, float moveDelay, std::function<void()> onTurn);
  /// Sinks out of sight.
  void Despawn(std::function<void()> onComplete);
  void MoveToContainer(Vec3 position, float scaleOnContainer, std::function<void()> onComplete);
  /// Flaps in the wind and is carried off the screen.
  void BlowAway(float seconds);
  void ShakeNo();

 private:
  void Play(Routine motion);
  Routine Deal(Vec3 position, float delay, std::function<void()> onTurn);

  RoutineHandle _motion;
};

/// A square of linen with a piece of a word on its face.
class WordBuilderCard : public BuilderPiece, public IPointerHandler {
 public:
  WordBuilderCard();

  const Ref<WordBuilderCardJuice> juice = Attach<WordBuilderCardJuice>();

  Event<Ref<WordBuilderCard>> onCardSelected;
  Event<Ref<WordBuilderCard>> onCardTouchedEarly;  ///< Pressed while it is face up, but disabled.

  /// The first piece of its text.
  const GPC& gpcInfo() const { return _lumaglyph->gPCText()[0]; }
  /// The card grows with a long text.
  void gPCText(GPCText value);
  bool isInteractable() const { return _isInteractable; }
  void isInteractable(bool value);
  bool isFaceUp() const { return object().forward().z > .5f; }
  /// Swells for a moment.
  void PointOut();

 private:
  SceneObject& Inside() override { return _cloth ? *_cloth : object(); }
  void OnPointerDown(Pointer&) override;

  Ref<SceneObject> _cloth;
  Ref<Lumaglyph> _lumaglyph;
  bool _isInteractable = true;
};

}  // namespace Tandrel::WordBuilder
