#include "app-frame/audio/SayAgain.h"

#include <algorithm>

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/windows/ModalWindowBase.h"
#include "engine/core/Time.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Layout.h"

namespace Tandrel {

static bool IsUnderAWindow() {
  return std::ranges::any_of(ModalWindowCanvas().GetAllBelow<ModalWindowBase>(), &ModalWindowBase::isShown);
}

/// Waits until no window covers the screen and nobody speaks, and leaves a touch the time to lead away.
static Routine Pause(float seconds) {
  constexpr float secondsToLeave = 2;
  co_await Seconds(seconds);
  co_await While(IsUnderAWindow);
  if (Time::unscaledNow() - Pointers::Current().latest().downTime() < secondsToLeave)
    co_await Seconds(secondsToLeave);
  co_await While([] { return IsUnderAWindow() || AudioChannel::GetVOXAudioSource()->isPlaying(); });
}

Routine SayWhileShown(std::function<void()> say) {
  for (const float patience : {12.f, 18.f}) {
    say();
    co_await Pause(patience);
  }
  // Whoever looks around here has heard it, and isn't to hear it all the time.
  for (float patience = 15;; patience = std::min(2 * patience, 60.f)) {
    const double start = Time::unscaledNow();
    say();
    co_await Until([=] { return Pointers::Current().latest().downTime() > start; });
    co_await Pause(patience);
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
