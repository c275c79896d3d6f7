// The engine's WallClock needs a running app, which the server hasn't. This one reads the real time, in UTC.
#include <chrono>

#include "engine/core/Time.h"
#include "engine/data/DateTime.h"

namespace Engine {

int64_t WallClock::utcTicks() {
  const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
  return (DateTime(1970, 1, 1) + std::chrono::duration_cast<std::chrono::microseconds>(sinceEpoch)).ticks();
}

int64_t WallClock::localOffsetTicks(int64_t) { return 0; }

}  // namespace Engine
