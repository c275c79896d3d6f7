#include "app-frame/scenery/Moving.h"

namespace Tandrel {

void Moving::OnActivated() {
  _place = object().anchoredPosition();
  _turn = object().localAngles().z;
  _scale = object().localScale();
  _hasMoved = false;
  Animate(
      {.seconds = 2 * _way.seconds,
       .step = [this](float share) { Pose(std::sin(2 * pi * share), .5f - .5f * std::cos(2 * pi * share)); },
       .delay = _way.delay,
       .repeats = -1,
       .isRealTime = _way.isRealTime});
}

// The next activation takes the pose that it finds as the resting one, so without this the object would
// wander and grow each time it is shown.
void Moving::OnDeactivated() {
  if (_hasMoved) Pose(0, 0);
}

void Moving::Pose(float side, float share) {
  _hasMoved = true;
  if (_way.move != Vec2()) object().anchoredPosition(_place + _way.move * side);
  if (_way.turn != 0) object().localAngles({0, 0, _turn + _way.turn * side});
  if (_way.swell > 0) object().localScale(_scale * (1 + _way.swell * share));
}

}  // namespace Tandrel
