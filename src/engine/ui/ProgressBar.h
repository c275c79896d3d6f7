#pragma once

#include "engine/drawing/Visual.h"

namespace Engine {

/// How far something has come, from 0 to 1.
class ProgressBar : public Visual {
 public:
  float fillAmount = 0;

 private:
  Vec2 Measure(float width) const override { return {std::min(width, 240.f), 28}; }
  void Draw(Painter& painter) const override;
};

}  // namespace Engine
