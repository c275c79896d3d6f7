#pragma once

#include "engine/core/Math.h"
#include "foundation/Names.h"

namespace Zelmor {

/// The largest size of the same shape as `size` that `bounds` has room for.
constexpr Vec2 FitRectIntoBounds(Vec2 size, Vec2 bounds) {
  return size * std::min(bounds.x / size.x, bounds.y / size.y);
}

}  // namespace Zelmor
