#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Zelmor {

/// Places its object between two others: at the first for a `lerpValue` of 0, at the second for 1.
class PositionLerp : public Component {
 public:
  Ref<SceneObject> startPosition, targetPosition;

  float lerpValue() const { return _lerpValue; }
  void lerpValue(float value) {
    _lerpValue = value;
    if (!startPosition || !targetPosition) return;
    object().position(Blend(startPosition->position(), targetPosition->position(), Clamp01(value)));
  }

 private:
  float _lerpValue = 0;
};

}  // namespace Zelmor
