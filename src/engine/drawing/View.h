#pragma once

#include "engine/core/Math.h"

namespace Engine {

/// How much of the world the screen shows: at least 19.2 x 10.8 units, whatever its shape.
struct View {
  Vec2 pixels{1920, 1080};

  float pixelsPerUnit() const { return std::min(pixels.x / 19.2f, pixels.y / 10.8f); }
  Vec2 size() const { return pixels / pixelsPerUnit(); }
  /// The middle of the screen is the world's.
  Vec2 ToWorld(Vec2 pixel) const { return (pixel - pixels / 2) * Vec2{1, -1} / pixelsPerUnit(); }

  static View& Current();
};

}  // namespace Engine
