#pragma once

#include "engine/drawing/Visual.h"

namespace Engine {

/// Joins points with a round pen. Points and width are in its object's own coordinates.
class Line : public Visual {
 public:
  Line() = default;
  explicit Line(float width, std::vector<Vec2> points = {}) : width(width), points(std::move(points)) {}
  float width = .1f;
  std::vector<Vec2> points;

  void Draw(Painter& painter) const override;
};

}  // namespace Engine
