#pragma once

#include <optional>
#include <vector>

#include "engine/core/Math.h"

namespace Engine {

/// What a collider covers in the world: an outline, which may be concave, or a disc around its only point.
struct ColliderShape {
  std::vector<Vec2> points;
  float radius = 0;
  Rect bounds;

  /// Computes `bounds`; call it after setting the points and the radius.
  void Measure();
  bool Contains(Vec2 point) const;
  bool Overlaps(const ColliderShape& other) const;

  struct Hit {
    float distance;
    Vec2 normal;
  };
  /// Where a ray meets the shape first. One that starts in it or on its edge does so at once.
  std::optional<Hit> Cast(Vec2 origin, Vec2 direction, float distance) const;

  static ColliderShape Disc(Vec2 centre, float radius);
  static ColliderShape Box(Vec2 centre, Vec2 size, float degrees);
};

}  // namespace Engine
