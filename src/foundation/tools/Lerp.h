#pragma once

#include "engine/core/Math.h"
#include "foundation/Names.h"

namespace Zelmor {

/// Gives `a` for a `t` of 0 and `b` for 1. Unlike `Blend`, it clamps `t`.
constexpr float Lerp(float a, float b, float t) { return Blend(a, b, Clamp01(t)); }

/// Where the value lies between `a` and `b`, from 0 to 1; 0 when both are the same.
constexpr float InverseLerp(float a, float b, float value) {
  return a == b ? 0 : Clamp01((value - a) / (b - a));
}

}  // namespace Zelmor
