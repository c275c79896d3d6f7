#pragma once

#include <optional>

#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/drawing/Perspective.h"

namespace Engine {

class SceneObject;

/// What the screen shows of the world, as the main camera has it: at least 19.2 x 10.8 units whatever the
/// screen's shape, as long as the camera doesn't change its size. Screen points are pixels from its lower
/// left corner.
///
/// Canvases and fingers lie on one flat plane, whose points `ToWorld` and `ToScreen` convert. With a flat
/// camera the play field lies on that plane too. With a perspective camera it lies behind it, in depth:
/// `Flatten` and `Behind` lead from one to the other, and work with either camera.
struct View {
  Vec2 pixels{1920, 1080};
  Vec2 centre;
  float zoom = 1;             ///< 2 shows twice as much, half as large.
  Rect safeArea{{}, pixels};  ///< Where no notch or system bar covers the screen.
  /// With a perspective, `centre` and `zoom` keep their default values.
  std::optional<Perspective> perspective;

  float pixelsPerUnit() const { return std::min(pixels.x / 19.2f, pixels.y / 10.8f) / zoom; }
  Vec2 size() const { return pixels / pixelsPerUnit(); }
  Rect area() const { return Rect::Around(centre, size()); }
  Vec2 ToWorld(Vec2 screen) const { return centre + (screen - pixels / 2) / pixelsPerUnit(); }
  Vec2 ToScreen(Vec3 world) const { return (world.xy() - centre) * pixelsPerUnit() + pixels / 2; }

  /// Where a point of the play field is seen on the flat plane; nothing when it is behind the camera.
  std::optional<Vec2> Flatten(Vec3 field) const;
  /// The same for a point in an object's own coordinates, in the play field or on a canvas.
  std::optional<Vec2> Flatten(const SceneObject& object, Vec2 local = {}) const;
  /// Whether a point of the play field is on the screen.
  bool Shows(Vec3 field) const;
  /// The point of the play field that is seen at a point of the flat plane, `depth` units ahead of a
  /// perspective camera. With a flat camera it is the same point.
  Vec3 Behind(Vec2 flat, float depth) const;
  /// Which point in an object's own coordinates is seen at a point of the flat plane; nothing when the line
  /// of sight misses the sheet that the object lies on.
  std::optional<Vec2> PointOn(const SceneObject& object, Vec2 flat) const;
  /// The upright rectangle around what the screen shows of the play field at that z.
  Rect AreaAt(float z) const;

  bool operator==(const View&) const = default;

  static View Current();
  /// Tells how many pixels the screen has now, and which of them are free to use; nothing means all.
  static void Resize(Vec2 pixels, std::optional<Rect> safeArea = {});
  static Event<>& onResized();
};

}  // namespace Engine
