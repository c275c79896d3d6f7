#pragma once

#include "engine/drawing/Painter.h"
#include "engine/drawing/Visual.h"

namespace Engine {

/// A rounded area: panel, button, disc. In the play field it is as large as its `rect().size`, and 100 units
/// of its surface make one of the world.
class Panel : public Visual {
 public:
  explicit Panel(const Surface& surface);
  Surface surface;

  void Draw(Painter& painter) const override { painter.Draw(surface, object().bounds, color, unit()); }
};

}  // namespace Engine
