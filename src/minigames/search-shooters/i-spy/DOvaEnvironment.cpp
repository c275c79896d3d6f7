#include "minigames/search-shooters/i-spy/DOvaEnvironment.h"

#include "engine/drawing/Sprite.h"
#include "engine/physics/Physics3D.h"

namespace Tandrel::DOva {

DOvaGameTarget::DOvaGameTarget(std::string gameWordKey, float height) : gameWordKey(std::move(gameWordKey)) {
  At({0, -height * .45f}).Add<Sprite>("soft-shadow", height * .24f);
  spriteRenderer(Add<Sprite>(PictureRef(), height));
  Attach<BoxCollider3D>();
}

void DOvaGameTarget::RotateTowardsView(const Transform& view) {
  if (!rotateTowardsView) return;
  // A sprite shows its front to whoever looks along its +z.
  const float yaw = Quaternion::Look(object().position() - view.position()).Angles().y;
  const Vec3 angles = object().angles();
  object().angles({angles.x, yaw, angles.z});
}

int DOvaView::DifficultyOf(const Ref<DOvaGameTarget>& target) const {
  const auto found = std::ranges::find(viewTargets, target, &RatedTarget::target);
  return found == viewTargets.end() ? 0 : found->difficulty;
}

void DOvaEnvironment::HideTargets() {
  for (const DOvaTargetLayout& layout : targetLayouts) {
    for (const Ref<DOvaGameTarget>& target : layout.gameTargets) target->SetActive(false);
  }
}

}  // namespace Tandrel::DOva
