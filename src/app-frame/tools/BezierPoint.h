#pragma once

#include "engine/core/Math.h"
#include "foundation/Names.h"

namespace Zelmor {

/// The point at `t` on the Bézier curve from `p0` to `p2` with the control point `p1`.
constexpr Vec3 CalculateQuadraticBezierPoint(Vec3 p0, Vec3 p1, Vec3 p2, float t) {
  return Blend(Blend(p0, p1, t), Blend(p1, p2, t), t);
}

/// The point at `t` on the Bézier curve from `p0` to `p3` with the control points `p1` and `p2`.
constexpr Vec3 CalculateCubicBezierPoint(Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3, float t) {
  return Blend(CalculateQuadraticBezierPoint(p0, p1, p2, t), CalculateQuadraticBezierPoint(p1, p2, p3, t), t);
}

}  // namespace Zelmor
