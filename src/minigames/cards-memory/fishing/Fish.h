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

/// The look of a fish. The letters on its belly read correctly whichever way it faces; a fish without letters
/// has a star there.
class FishBody : public Component {
 public:
  FishBody();

  float facing = 1;  ///< 1 faces right and -1 left; values between are a turn.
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
  Ref<SceneObject> referenceTransform;  ///< This object's up axis is the fish's heading.
  Ref<FishBody> body;

  /// Points the fish straight left or right, without a turning motion.
  void Head(bool toTheRight);
  /// Whether the fish faces right.
  bool isFlipped() const { return _isFlipped; }

 private:
  void OnFrame() override;

  bool _isFlipped = false;
};

/// One fish of the shoal. The component is enabled while the fish can be hooked.
class Fish : public GameTarget, public IPointerHandler {
 public:
  static constexpr float radius = 1.15f;  ///< The hook catches the fish within this distance.

  Fish();

  Ref<Boid2D> boid;
  Ref<FishBody> body;
  Ref<FishOrientationController> orientation;

  Event<> onTouched;

  /// The GPC that the fish carries; nothing for a fish without letters.
  std::optional<GPC> piece() const;
  void Refresh() override;
  void Emerge();
  void Vanish();

  /// The nearest fish that can be hooked at that place, or nothing.
  static Ref<Fish> Under(Vec2 place);

 private:
  void OnPointerDown(Pointer&) override { onTouched(); }
};

/// A flock that crosses the sea from side to side, so that the looking glass of either hand can reach it. Its
/// centre keeps moving, since fish that circle a fixed one block each other.
class Shoal : public Boid2DController {
 public:
  Shoal();

  std::optional<Vec2> lure;  ///< While this is set, the shoal stays near it instead of roaming.

 private:
  void OnFrame() override;
  void OnPhysicsStep() override;

  float _phase = 0;
};

}  // namespace Tandrel::Fishing
