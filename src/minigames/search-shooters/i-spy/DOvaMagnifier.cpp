#include "minigames/search-shooters/i-spy/DOvaMagnifier.h"

#include "engine/core/Time.h"
#include "engine/drawing/View.h"

namespace Tandrel::DOva {

DOvaMagnifier::DOvaMagnifier(const Ref<PerspectiveCamera>& camera, const Ref<LollipopUI>& lollipop)
    : image(Attach<CameraImage>(camera, 999.f)), _lollipop(lollipop) {}

void DOvaMagnifier::OnLateFrame() {
  constexpr float stillWithin = .2f;
  const bool isStill = Length(_lollipop->object().position() - _previousPosition) < stillWithin;
  UpdatePreviousPosition();
  const Zoom wanted = isStill ? Zoom::In : Zoom::Out;
  if (_zoom != Zoom::Running && _zoom != wanted) StartRoutine(ZoomRoutine(wanted));

  // A lollipop waits below the screen, where its lens would draw the whole room for nothing.
  const View view = View::Current();
  const Vec2 ring = _lollipop->reticleWorldPosition().xy();
  image->enabled(_isMagnifying && ring.y > view.area().min.y);
  if (!image->enabled()) return;
  const Vec3 eye = image->camera->object().position();
  image->camera->object().forward(view.Behind(ring, 1000) - eye);
}

void DOvaMagnifier::UpdatePreviousPosition() {
  if (_curPrevPosUpdateTimer < prevPosUpdateTimerDuration) {
    _curPrevPosUpdateTimer += Time::delta();
  } else {
    _previousPosition = _lollipop->object().position();
    _curPrevPosUpdateTimer = 0;
  }
}

Routine DOvaMagnifier::ZoomRoutine(Zoom to) {
  constexpr float seconds = .2f;
  _zoom = Zoom::Running;
  _isMagnifying = to == Zoom::In;
  const auto [startFOV, endFOV] =
      _isMagnifying ? std::pair(normalFOV, zoomedFOV) : std::pair(zoomedFOV, normalFOV);
  for (float share = 0; share < 1; share += Time::delta() / seconds) {
    image->camera->fieldOfView = Blend(startFOV, endFOV, share);
    co_await NextFrame();
  }
  image->camera->fieldOfView = endFOV;
  _zoom = to;
}

}  // namespace Tandrel::DOva
