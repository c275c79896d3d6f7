#include "app/gallery/EaseCurve.h"

#include "engine/ui/Theme.h"

namespace Tandrel {

EaseCurve::EaseCurve(Easing easing) : Line(6), _easing(std::move(easing)) { color = Theme::sea; }

void EaseCurve::easing(Easing value) {
  _easing = std::move(value);
  Arrange();
}

Vec2 EaseCurve::PointAt(float time) const {
  return object().bounds.At({time, (_easing(time) - _lowest) / (_highest - _lowest)});
}

bool EaseCurve::Arrange() {
  constexpr int steps = 80;
  _lowest = 0, _highest = 1;
  for (int i = 0; i <= steps; ++i) {
    _lowest = std::min(_lowest, _easing(float(i) / steps));
    _highest = std::max(_highest, _easing(float(i) / steps));
  }
  points.clear();
  for (int i = 0; i <= steps; ++i) points.push_back(PointAt(float(i) / steps));
  return false;
}

}  // namespace Tandrel
