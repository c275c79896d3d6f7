#include "app-frame/audio/SayUntilTouched.h"

#include "app-frame/audio/AudioChannel.h"
#include "engine/core/Time.h"
#include "engine/input/Pointers.h"

namespace Tandrel {

/// Waits until nobody speaks, and leaves a touch the time to lead away from the screen.
static Routine Pause(float seconds) {
  constexpr float secondsToLeave = 2;
  co_await Seconds(seconds);
  if (Time::unscaledNow() - Pointers::Current().latest().downTime() < secondsToLeave)
    co_await Seconds(secondsToLeave);
  co_await While([] { return AudioChannel::GetVOXAudioSource()->isPlaying(); });
}

Routine SayWhileShown(std::function<void()> say) {
  for (const float patience : {12.f, 18.f}) {
    say();
    co_await Pause(patience);
  }
  while (true) {
    const double start = Time::unscaledNow();
    say();
    co_await Until([=] { return Pointers::Current().latest().downTime() > start; });
    co_await Pause(15);
  }
}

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
