#pragma once

#include "engine/input/Pointer.h"
#include "minigame/framework/motion/Boids.h"
#include "minigame/models/rounds/GameTarget.h"

namespace Engine {
class Sprite;
}
namespace Zelmor {
class Lumaglyph;
}

namespace Tandrel::Fishing {

/// What is seen of a fish. The letters on its belly can be read whichever way it faces; a fish without any
/// has a star there.
class FishBody : public Component {
 public:
  FishBody();

  float facing = 1;  ///< From 1, to the right, to -1.
  bool isGlowing = false;

  void letters(const GPCText& value);
  void color(Color value);
  void LookLike(const FishBody& other);
  void ShakeHead();

 private:
  void OnLateFrame() override;

  Ref<SceneObject> _shape, _belly;
  Ref<Sprite> _glow, _tail, _skin, _star;
  Ref<Lumaglyph> _letters;
  float _phase, _shake = 0;
};

/// Turns a fish round when its heading has crossed to the other side.
class FishOrientationController : public Component {
 public:
  Ref<SceneObject> referenceTransform;  ///< Its up is the heading.
  Ref<FishBody> body;

  /// Heads straight to one side, at once.
  void Head(bool toTheRight);
  /// Whether it faces to the right.
  bool isFlipped() const { return _isFlipped; }

 private:
  void OnFrame() override;

  bool _isFlipped = false;
};

/// One of the flock. It is enabled while it can be hooked.
class Fish : public GameTarget, public IPointerHandler {
 public:
  static constexpr float radius = 1.15f;  ///< Of what can be hooked.

  Fish();

  Ref<Boid2D> boid;
  Ref<FishBody> body;
  Ref<FishOrientationController> orientation;

  Event<> onTouched;

  /// Nothing for a fish without letters.
  std::optional<GPC> piece() const;
  void Refresh() override;
  void Emerge();
  void Vanish();

  /// The nearest that can be hooked there, or nothing.
  static Ref<Fish> Under(Vec2 place);

 private:
  void OnPointerDown(Pointer&) override { onTouched(); }
};

/// A flock that crosses the sea from side to side, where either hand's looking glass can reach it. Around a
/// centre that stood still, its fish would block each other.
class Shoal : public Boid2DController {
 public:
  Shoal();

  std::optional<Vec2> lure;  ///< While there is one, the shoal keeps near it instead of roaming.

 private:
  void OnFrame() override;
  void OnPhysicsStep() override;

  float _phase = 0;
};

}  // namespace Tandrel::Fishing
