// The app's clock belongs to a running app, which this program hasn't. Its clock is the real one, in
// universal time.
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
