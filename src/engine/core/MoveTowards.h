#pragma once

#include "engine/core/Math.h"

namespace Engine {

/// From `from` towards `to`, by at most `step` and never past it.
inline float MoveTowards(float from, float to, float step) {
  return std::abs(to - from) <= step ? to : from + (to < from ? -step : step);
}

inline Vec3 MoveTowards(Vec3 from, Vec3 to, float step) {
  const float distance = Length(to - from);
  return distance <= step || distance == 0 ? to : Blend(from, to, step / distance);
}

}  // namespace Engine
