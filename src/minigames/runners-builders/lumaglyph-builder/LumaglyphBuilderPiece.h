#pragma once

#include "app-frame/pointer/Draggable.h"
#include "minigames/runners-builders/lumaglyph-builder/LumaglyphBuilderSlot.h"

namespace Tandrel::LumaglyphBuilder {

/// How a piece moves. Places are those of the world.
class LumaglyphBuilderPieceJuicer : public Component {
 public:
  /// Comes up out of the water; that scale is its own from then on.
  void Spawn(float scale);
  void Pickup();
  void Drop();
  Routine CorrectSlot(Ref<LumaglyphBuilderSlot> slot, float scale);
  Routine ErrorSlot();
  Routine MoveTo(Vec3 position);
  /// Goes under, and is destroyed.
  void Despawn();

 private:
  void ScaleTo(float scale, float seconds, EaseType ease, std::function<void()> onComplete = {});

  float _scale = 1;
};

/// What has gone overboard. A finger can carry it at any time, but its drop is judged only while it is
/// interactable: a piece that comes early waits where it was let go.
class LumaglyphBuilderPiece : public LumaglyphBuilderElement {
 public:
  Event<> onGrab, onDrop;
  Event<Ref<LumaglyphBuilderSlot>> onCorrectMatch, onIncorrectMatch;
  Event<> onArrived;  ///< It has taken its place in the word.

  bool isMatched() const { return _isMatched; }
  void Spawn(Vec3 position, float scale);
  void SetInteractable(bool value);
  void Despawn();

 protected:
  LumaglyphBuilderPiece(Kind kind, GPC gpc);
  /// Call it once the piece has its size.
  void AddRipples(float below);

  Ref<SceneObject> body;   ///< Bobs on the waves.
  Ref<SceneObject> water;  ///< What shows only while the piece is afloat.

 private:
  /// The scale at which the piece looks like that part of the word.
  virtual float ScaleOn(const LumaglyphBuilderSlot& slot) const = 0;

  void OnEnabled() override;
  void OnCaptureDrag();
  void OnReleaseDrag(Pointer& pointer);
  void TestDrop(Vec2 finger);
  void PutDown();
  Routine Board(Ref<LumaglyphBuilderSlot> slot);
  Routine SwimHome(bool isMistaken);

  const Ref<LumaglyphBuilderPieceJuicer> _pieceJuice = Attach<LumaglyphBuilderPieceJuicer>();
  const Ref<Draggable> _draggable = Attach<Draggable>();
  Vec3 _spawnPosition;
  std::optional<Vec2> _waitingDrop;
  bool _isMatched = false, _isInteractable = false;
};

/// A sound's friend in a swimming ring.
class LumaglyphBuilderPhonemePiece : public LumaglyphBuilderPiece {
 public:
  explicit LumaglyphBuilderPhonemePiece(const GPC& gpc);

 private:
  float ScaleOn(const LumaglyphBuilderSlot& slot) const override;
};

/// Letters on the plank that has come off with them.
class LumaglyphBuilderGraphemePiece : public LumaglyphBuilderPiece {
 public:
  explicit LumaglyphBuilderGraphemePiece(const GPC& gpc);

 private:
  float ScaleOn(const LumaglyphBuilderSlot& slot) const override { return slot.object().lossyScale().x; }
};

}  // namespace Tandrel::LumaglyphBuilder
