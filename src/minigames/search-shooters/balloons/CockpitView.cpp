#include "minigames/search-shooters/balloons/CockpitView.h"

#include "engine/core/Time.h"
#include "foundation/tools/Lerp.h"

namespace Tandrel::RezivurArazide {

void CockpitView::SetViewPoint(InputOrientation orientation) {
  if (orientation == InputOrientation::Left) _activeViewPoint = leftViewPoint;
  if (orientation == InputOrientation::Right) _activeViewPoint = rightViewPoint;
}

void CockpitView::OnPhysicsStep() {
  if (!isUpdateRotation || !_activeViewPoint) return UpdateView(idleViewPoint);
  const View view = View::Current();
  const Vec2 pixel = view.ToScreen(_activeViewPoint->position());
  UpdateView({pixel.x / view.pixels.x, pixel.y / view.pixels.y});
}

void CockpitView::UpdateView(Vec2 viewPoint) {
  const auto within = [](Vec2 range, float share) { return Lerp(range.x, range.y, share); };
  const Quaternion wanted =
      Quaternion::FromAngles({within(rotationXRange, viewPoint.y), within(rotationYRange, viewPoint.x),
                              within(rotationZRange, viewPoint.x)});
  SceneObject& camera = renderCamera->object();
  const float closeness = InverseLerp(rotationFalloffAngle, 0, Angle(camera.rotation(), wanted));
  const float degrees = rotationSpeed * rotationCurve(closeness) * Time::fixedDelta;
  camera.rotation(RotateTowards(camera.rotation(), wanted, degrees));
}

}  // namespace Tandrel::RezivurArazide
