#include "app-frame/audio/SayUntilTouched.h"

#include "engine/core/Time.h"
#include "engine/input/Pointers.h"

namespace Tandrel {

Routine SayUntilTouched(std::function<void()> say) {
  const double start = Time::unscaledNow();
  say();
  for (const float patience : {12.f, 18.f}) {
    co_await Seconds(patience);
    if (Pointers::Current().latest().downTime() > start) co_return;
    say();
  }
}

}  // namespace Tandrel
