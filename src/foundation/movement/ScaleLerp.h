#pragma once

#include "engine/core/Component.h"
#include "engine/core/Time.h"
#include "foundation/variables/GenericReference.h"

namespace Zelmor {

/// Scales its object from `startScale` to `targetScale` over time, and to and fro when it loops.
class ScaleLerp : public Component {
 public:
  Vec3 startScale, targetScale;
  FloatReference speed;  ///< How much `lerpValue` grows in a second.
  bool isLooping = false;

  float lerpValue() const { return _lerpValue; }
  void lerpValue(float value) {
    _lerpValue = value;
    object().localScale(Blend(startScale, targetScale, Clamp01(value)));
  }

 private:
  void OnLateFrame() override {
    lerpValue(_lerpValue + speed * Time::delta());
    if (_lerpValue <= 1 || !isLooping) return;
    std::swap(startScale, targetScale);
    lerpValue(0);
  }

  float _lerpValue = 0;
};

}  // namespace Zelmor
