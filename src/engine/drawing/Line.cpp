#include "engine/drawing/Line.h"

#include "engine/drawing/Painter.h"

namespace Engine {

void Line::Draw(Painter& painter) const {
  for (size_t i = 1; i < points.size(); ++i) painter.DrawLine(points[i - 1], points[i], width, color);
}

}  // namespace Engine
