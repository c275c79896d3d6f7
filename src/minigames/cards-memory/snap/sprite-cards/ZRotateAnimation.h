#pragma once

#include "foundation/movement/ScriptableAnimation.h"

namespace Tandrel::Snap {

/// Turns an object about its z axis only, so that a card can flip about its y axis at the same time.
class ZRotateAnimation : public SingleAnimation {
 public:
  bool useCurrentRotationAsStartRotation = false;
  FloatReference startZRotation, endZRotation;

 private:
  std::function<void(float)> Begin(AnimationAdapter& adapter) const override {
    const float to = endZRotation;
    const float from =
        useCurrentRotationAsStartRotation ? adapter.GetCurrentRotation().z : startZRotation.value();
    return [=, this, &adapter](float share) {
      const Vec3 angles = adapter.GetCurrentRotation();
      adapter.SetRotation({angles.x, angles.y, share == 1 ? to : Blend(from, to, easing.EaseNormal(share))});
    };
  }
};

}  // namespace Tandrel::Snap
