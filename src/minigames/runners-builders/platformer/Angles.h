#pragma once

#include "engine/core/Math.h"
#include "foundation/Names.h"

namespace Tandrel::Platformer {

/// As a compass has it: 0 degrees is up and 90 is to the right, and all are below 360.
inline float AngleFromDirection(Vec2 direction) {
  return std::atan2(direction.x, direction.y) * 180 / pi + (direction.x < 0 ? 360 : 0);
}

/// Not the reverse of `AngleFromDirection`: here 0 degrees is to the right and 90 is up.
inline Vec2 DirectionFromAngle(float angle) {
  return {std::cos(angle * pi / 180), std::sin(angle * pi / 180)};
}

}  // namespace Tandrel::Platformer
