#pragma once

#include "engine/core/Ease.h"
#include "engine/drawing/Line.h"
#include "foundation/Names.h"

namespace Tandrel {

/// Draws an easing over its area, from the start on the left to the end on the right.
class EaseCurve : public Line {
 public:
  explicit EaseCurve(Easing easing);

  void easing(Easing value);
  /// The point of the curve at that share of the time.
  Vec2 PointAt(float time) const;

 private:
  bool Arrange() override;

  Easing _easing;
  float _lowest = 0, _highest = 1;
};

}  // namespace Tandrel
