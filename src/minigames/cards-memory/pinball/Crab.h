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

/// What is seen of a cup, which is its parent. The cup goes home at once; the crab first shows what it has
/// caught, and then scuttles after it.
class Crab : public Component {
 public:
  explicit Crab(const std::string& figure);

  bool isHeld = false;  ///< It then keeps up with its cup.
  bool isDimmed = false;

  /// Shows off the pearl that it has just caught, or tips it out.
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
