#include "foundation/tools/Timer.h"

#include "engine/core/Math.h"
#include "engine/core/Time.h"

namespace Zelmor {

float Timer::timeNormal() const {
  const float start = startingTime();
  return start == 0 ? 0 : Clamp01(1 - _value / start);
}

void Timer::SetTime(float value) {
  _value = value;
  onValueChanged(value);
}

Routine Timer::StartTimer(Event<> onComplete) {
  while (_value > 0) {
    co_await NextFrame();
    AddTime(-Time::delta());
  }
  SetTime(0);
  onComplete();
}

}  // namespace Zelmor
