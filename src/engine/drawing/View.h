#pragma once

#include <optional>

#include "engine/core/Event.h"
#include "engine/core/Math.h"

namespace Engine {

/// What the screen shows of the world, as the main camera has it: at least 19.2 x 10.8 units whatever the
/// screen's shape, as long as the camera doesn't change its size. Screen points are pixels from its lower
/// left corner.
struct View {
  Vec2 pixels{1920, 1080};
  Vec2 centre;
  float zoom = 1;             ///< 2 shows twice as much, half as large.
  Rect safeArea{{}, pixels};  ///< Where no notch or system bar covers the screen.

  float pixelsPerUnit() const { return std::min(pixels.x / 19.2f, pixels.y / 10.8f) / zoom; }
  Vec2 size() const { return pixels / pixelsPerUnit(); }
  Rect area() const { return Rect::Around(centre, size()); }
  Vec2 ToWorld(Vec2 screen) const { return centre + (screen - pixels / 2) / pixelsPerUnit(); }
  Vec2 ToScreen(Vec3 world) const { return (world.xy() - centre) * pixelsPerUnit() + pixels / 2; }

  bool operator==(const View&) const = default;

  static View Current();
  /// Tells how many pixels the screen has now, and which of them are free to use; nothing means all.
  static void Resize(Vec2 pixels, std::optional<Rect> safeArea = {});
  static Event<>& onResized();
};

}  // namespace Engine
