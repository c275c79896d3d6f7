#include "engine/drawing/CameraImage.h"

#include "engine/drawing/Painter.h"

namespace Engine {

CameraImage::CameraImage(const Ref<PerspectiveCamera>& camera, float radius)
    : camera(camera), radius(radius) {
  camera->canBeMain = false;
  takesTouch = false;
}

/// The field is drawn once more inside a mask. That needs no texture, and is sharp at any size.
void CameraImage::Draw(Painter& painter) const {
  const Rect area = object().bounds;
  if (_isDrawing || !camera || !object().isOnCanvas() || area.Height() <= 0) return;
  const Matrix place = painter.place;
  const float scale = Length(place.y);
  const Matrix toScreen{{scale, 0}, {0, scale}, {(place * Vec3(area.Centre())).xy(), 1}, {}};
  painter.BeginMask(area, radius);
  _isDrawing = true;
  _seen.DrawThrough(painter, camera->PerspectiveOn(area.Height()), toScreen, painter.alpha);
  _isDrawing = false;
  painter.EndMask();
}

}  // namespace Engine
