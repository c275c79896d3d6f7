#pragma once

#include "engine/drawing/Visual.h"

namespace Engine {

/// A rounded opening in the `Shade` above it, around its object's place. It turns and grows with its object.
class Hole : public Component {
 public:
  explicit Hole(Vec2 size = {}, float radius = 1e6f) : size(size), radius(radius) {}
  Vec2 size;
  float radius;
};

/// Covers its area in its colour, but for the holes below it. Holes that overlap melt into one, with one rim.
/// Fingers reach what lies behind.
class Shade : public Visual {
 public:
  explicit Shade(Color color, Color rim = {}, float rimWidth = 0);
  Color rim;
  float rimWidth;

  void Draw(Painter& painter) const override;
};

}  // namespace Engine
