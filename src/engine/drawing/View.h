#pragma once

#include "engine/core/Math.h"

namespace Engine {

/// How much of the world the screen shows: at least 19.2 x 10.8 units, whatever its shape.
struct View {
  Vec2 pixels{1920, 1080};

  float pixelsPerUnit() const { return std::min(pixels.x / 19.2f, pixels.y / 10.8f); }
  Vec2 size() const { return pixels / pixelsPerUnit(); }
  /// Screen points are pixels from its lower left corner; its middle is the world's.
  Vec2 ToWorld(Vec2 screen) const { return (screen - pixels / 2) / pixelsPerUnit(); }
  Vec2 ToScreen(Vec3 world) const { return world.xy() * pixelsPerUnit() + pixels / 2; }

  static View& Current();
};

}  // namespace Engine
