#pragma once

#include "engine/core/Routine.h"
#include "engine/core/Time.h"
#include "foundation/Names.h"

namespace Tandrel {

/// Calls `step` each frame with the share of the time that has passed: first with 0, last with 1.
inline Routine Over(float seconds, std::function<void(float)> step) {
  for (float elapsed = 0; elapsed < seconds; elapsed += Time::delta()) {
    step(elapsed / seconds);
    co_await NextFrame();
  }
  step(1);
}

}  // namespace Tandrel
