#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Engine {
class Particles;
class SkeletonAnimation;
class Sprite;
class TintGroup;
}  // namespace Engine

namespace Tandrel::Pinball {

/// The look of a `PinballCup`, which is its parent. A released cup jumps home at once; the crab first shows
/// what it has caught, and then scuttles after the cup.
class Crab : public Component {
 public:
  explicit Crab(const std::string& figure);

  bool isHeld = false;  ///< While held, the crab stays exactly with its cup.
  bool isDimmed = false;

  /// Shows off the ball that was just caught, or tips it out after a wrong answer.
  void ShowCatch(bool isRight);

 private:
  void OnFirstFrame() override { _x = object().position().x; }
  void OnLateFrame() override;
  void Walk();

  const Ref<TintGroup> _tint;
  const Ref<Sprite> _pearl;
  const Ref<SkeletonAnimation> _figure;
  const Ref<Particles> _sparkle;
  float _x = 0;
  float _staysFor = 0, _walksFor = 0;
};

}  // namespace Tandrel::Pinball
