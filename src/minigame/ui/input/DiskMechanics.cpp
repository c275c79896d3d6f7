#include "minigame/ui/input/DiskMechanics.h"

#include "engine/drawing/View.h"

namespace Tandrel {

void DiskFinderMechanic::OnRelease(LollipopUI& lollipop, InputOrientation) {
  _spyglass->value()->Find(lollipop.reticleWorldPosition());
}

void DiskShooterMechanic::OnRelease(LollipopUI& lollipop, InputOrientation) {
  const Ref<GunMuzzle> muzzle = _gun->Get<GunMuzzle>();
  const Ref<SceneObject> point = muzzle ? muzzle->GetNextPoint() : nullptr;
  const Vec3 start =
      point ? point->position() : View::Current().Behind(lollipop.reticleWorldPosition().xy(), 1);
  if (lollipop.hits().empty()) {
    _gun->value()->Fire(start, lollipop.ray().GetPoint(1000));
  } else {
    _gun->value()->Fire(start, ChooseTarget(lollipop), true);
  }
}

Ref<SceneObject> DiskShooterMechanic::ChooseTarget(const LollipopUI& lollipop) const {
  return lollipop.hits().front().collider->object();
}

}  // namespace Tandrel
