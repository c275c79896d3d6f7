#include "minigames/runners-builders/platformer/Scrollers.h"

#include "engine/core/Time.h"

namespace Tandrel::Platformer {

void Scroller::Scroll(float direction, float seconds) {
  Vec3 place = object().position();
  place.x = _target ? Blend(place.x, _target->position().x, Clamp01(smoothSpeed * seconds))
                    : place.x + direction * gameSpeed * seconds;
  object().position(place);
}

void CameraScroller::OnFrame() {
  if (!_isFollowActive || Time::delta() == 0) return;
  Scroll(1, Time::delta());
  float& size = Get<Camera>()->size;
  size = Blend(size, _zoom, Clamp01(smoothSpeed * Time::delta()));
  if (std::abs(size - _zoom) <= .1f) size = _zoom;
}

void WorldScroller::OnFrame() {
  if (_isFollowActive) Scroll(-1, Time::delta());
}

void CameraFollow::OnLateFrame() {
  const Rect allowed = Rect::Around(target->position().xy(), deadZoneSize * 2);
  Vec3 place = object().position();
  if (xFollow) place.x = std::clamp(place.x, allowed.min.x, allowed.max.x);
  if (yFollow) place.y = std::clamp(place.y, allowed.min.y, allowed.max.y);
  if (yClamp) place.y = place.y < yClampMin ? yClampMin : std::min(place.y, yClampMax);
  object().position(place);
}

}  // namespace Tandrel::Platformer
