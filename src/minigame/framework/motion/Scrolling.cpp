#include "minigame/framework/motion/Scrolling.h"

#include "engine/drawing/View.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Layout.h"
#include "foundation/collections/ListExtensions.h"

namespace Tandrel {

Rect BackgroundRepeater::Background::bounds() const {
  const Ref<Collider> collider = boundsSource == BoundsSource::Collider ? piece->Get<Collider>() : nullptr;
  return collider ? collider->bounds() : WorldBounds(*piece);
}

void BackgroundRepeater::OnPhysicsStep() {
  const float x = referenceTransform->localPosition().x, moved = x - std::exchange(_lastX, x);
  if (moved == 0 || background.size() < 2) return;
  const int last = int(background.size()) - 1, from = moved < 0 ? last : 0, to = last - from;
  const Rect behind = background[from].bounds(), view = View::Current().area();
  // One that has yet to come into view stays.
  if (moved < 0 ? behind.max.x >= view.min.x : behind.min.x <= view.max.x) return;

  const float apart = (behind.Width() + background[to].bounds().Width()) / 2;
  background[from].piece->position(background[to].piece->position() + Vec3(moved < 0 ? apart : -apart, 0));
  Move(background, from, to);
}

void ParallaxController::OnPhysicsStep() {
  const Vec3 place = referenceTransform->localPosition(), moved = place - std::exchange(_lastPosition, place);
  object().localPosition(object().localPosition() + moved);
  for (const auto& [layer, scrollFactor] : backgrounds) {
    layer->localPosition(layer->localPosition() + (isMoveOpposite ? -moved : moved) * scrollFactor);
  }
}

}  // namespace Tandrel
