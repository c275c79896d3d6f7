#pragma once

#include <optional>

#include "engine/core/Math.h"

namespace Engine {

/// How a camera shows things in depth: on a flat plane before it, whose point 0,0 lies straight ahead.
struct Perspective {
  /// What is nearer to the camera than this is not seen.
  static constexpr float nearest = .1f;

  Vec3 position;
  Quaternion rotation;
  /// How far ahead a thing must stand to be as large on the plane as it is in the world.
  float focalLength = 1;

  /// For a plane of which `height` units span `fieldOfView` degrees.
  static float FocalLength(float fieldOfView, float height);

  /// Turns a point of the world into its depth as z, and its place on the plane times that depth as x and y.
  Matrix Lens() const;
  /// Where a point of the world is seen on the plane; nothing when it is behind the camera.
  std::optional<Vec2> Flatten(Vec3 world) const;
  /// The point of the world that is seen at a point of the plane and lies `depth` units ahead.
  Vec3 Behind(Vec2 flat, float depth) const;
  /// The point of the world that is seen at a point of the plane and lies on the endless sheet along the x
  /// and y of `sheet`; nothing when the line of sight misses the sheet.
  std::optional<Vec3> OnSheet(Vec2 flat, const Matrix& sheet) const;
  /// The axis of the world that the camera looks along most nearly, which says what is drawn in front.
  Vec3 DepthAxis() const;

  bool operator==(const Perspective&) const = default;
};

}  // namespace Engine
