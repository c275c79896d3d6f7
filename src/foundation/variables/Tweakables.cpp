#include "foundation/variables/Tweakables.h"

namespace Zelmor {

void TweakableVariable::OnLoaded() {
  FloatVariable::OnLoaded();
  UpdateRuntimeValues();
}

void TweakableVariable::Store(const float& value) {
  FloatVariable::Store(Clamp01(value));
  UpdateRuntimeValues();
}

void RangeTweakable::UpdateRuntimeValues() {
  _tweakValueFloat = Blend(tweakValueRange.x, tweakValueRange.y, Clamp01(value()));
  if (tweakValueFloatVariable) tweakValueFloatVariable->value(tweakValueFloat());
  if (tweakValueIntVariable) tweakValueIntVariable->value(tweakValueInt());
}

}  // namespace Zelmor
