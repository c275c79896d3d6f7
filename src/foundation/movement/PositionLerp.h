#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Zelmor {

/// Stands between two others, as near to the second as `lerpValue` says.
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
