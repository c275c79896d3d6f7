#include "app-frame/forms/KeyboardLift.h"

#include "engine/core/Time.h"
#include "engine/drawing/Units.h"
#include "engine/drawing/View.h"
#include "engine/input/DoubleTap.h"
#include "engine/input/Pointers.h"
#include "engine/ui/TextField.h"

namespace Tandrel {

constexpr float unitsASecond = 3600;

void KeyboardLift::OnLateFrame() {
  // Nothing may slip from under a finger, nor from under the second tap of one that taps twice.
  const Pointer& finger = Pointers::Current().latest();
  if (finger.isDown() || Time::unscaledNow() - finger.downTime() < longestDoubleTap) return;
  const float reach = unitsASecond * Time::unscaledDelta();
  const float step = std::clamp(WantedLift() - _lift, -reach, reach);
  if (std::abs(step) < .5f) return;
  _lift += step;
  object().anchoredPosition(object().anchoredPosition() + Vec2{0, step});
}

float KeyboardLift::WantedLift() const {
  const Keyboard& keyboard = Keyboard::Current();
  const Ref<TextField> field = As<TextField>(keyboard.focused());
  if (!keyboard.isOnScreen || !field || field->GetAbove<KeyboardLift>() != this) return 0;
  const float keyboardTop = View::Current().size().y * (keyboardShare - .5f);
  return std::max(0.f, _lift + (keyboardTop - WorldBounds(field->object()).min.y) * canvasUnitsPerFieldUnit);
}

}  // namespace Tandrel
