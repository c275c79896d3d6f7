#pragma once

#include <cmath>

#include "engine/core/Time.h"
#include "foundation/Names.h"

namespace Zelmor {

/// Where something that sways stands now, from -1 to 1: the sine of `speed` times the game time in seconds.
/// It is worked out in doubles, because a float that holds days no longer tells one frame from the next.
inline float Sway(float speed, float phase = 0) { return float(std::sin(speed * Time::now() + phase)); }

}  // namespace Zelmor
