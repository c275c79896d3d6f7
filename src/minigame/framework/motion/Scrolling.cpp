#include "minigame/framework/motion/Scrolling.h"

#include "engine/drawing/Strides.h"
#include "engine/drawing/View.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics3D.h"
#include "engine/ui/Layout.h"
#include "foundation/collections/ListExtensions.h"

namespace Tandrel {

Rect BackgroundRepeater::Background::bounds() const {
  if (boundsSource == BoundsSource::Collider) {
    if (const Ref<Collider3D> collider = piece->Get<Collider3D>()) return collider->bounds();
  } else if (boundsSource == BoundsSource::Collider2D) {
    if (const Ref<Collider> collider = piece->Get<Collider>()) return collider->bounds();
  }
  return WorldBounds(*piece);
}

void BackgroundRepeater::OnPhysicsStep() {
  const float x = referenceTransform->localPosition().x, moved = x - std::exchange(_lastX, x);
  if (moved == 0 || background.size() < 2) return;
  const int last = int(background.size()) - 1, from = moved < 0 ? last : 0, to = last - from;
  const Rect behind = background[from].bounds(), view = View::Current().area();
  // Only a piece that has left the view is moved, not one that has yet to come into it.
  if (moved < 0 ? behind.max.x >= view.min.x : behind.min.x <= view.max.x) return;

  const float apart = (behind.Width() + background[to].bounds().Width()) / 2;
  background[from].piece->position(background[to].piece->position() + Vec3(moved < 0 ? apart : -apart, 0));
  Move(background, from, to);
}

Vec3 ParallaxController::drawnPosition() const {
  return referenceTransform->localPosition() + Strides::Current().LagOf(*referenceTransform);
}

void ParallaxController::OnLateFrame() {
  const Vec3 place = drawnPosition(), moved = place - std::exchange(_lastPosition, place);
  object().localPosition(object().localPosition() + moved);
  for (const auto& [layer, scrollFactor] : backgrounds) {
    layer->localPosition(layer->localPosition() + (isMoveOpposite ? -moved : moved) * scrollFactor);
  }
}

}  // namespace Tandrel
