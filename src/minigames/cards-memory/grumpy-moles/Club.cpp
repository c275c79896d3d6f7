#include "minigames/cards-memory/grumpy-moles/Club.h"

#include "engine/drawing/SkeletonAnimation.h"
#include "engine/drawing/View.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

namespace Tandrel::ZiduZezudor {

constexpr int swingTrack = 0, starsTrack = 1, starCount = 3;

// The drawing is offset so that the mallet's head comes down on the club's position.
Club::Club() : _skeletonAnimation(At({2.1f, .6f}).Add<SkeletonAnimation>("mallet", 3.8f)) {
  Attach<SortingGroup>(Layer::Field, 800);
  MoveOutOfView();
}

void Club::OnEnableModule() {
  Listen(MinigameVariables::isRightHanded->onValueChanged, &Club::OnIsRightHandedValueChange);
  OnIsRightHandedValueChange(MinigameVariables::isRightHanded->value());
  Listen(_skeletonAnimation->onComplete, [this](int, const std::string& animation) {
    if (animation == "strike") MoveOutOfView();
  });
}

void Club::OnIsRightHandedValueChange(bool value) {
  _offset = value ? rightHandedOffset : leftHandedOffset;
  object().localScale({value ? 1.f : -1.f, 1, 1});
}

void Club::Aim(Vec3 position) {
  object().position(position);
  if (_skeletonAnimation->animation(swingTrack) != "raised") _skeletonAnimation->SetAnimation("raised", true);
}

void Club::CheckHits(Vec3 hitPoint) {
  ClubHitResult result{hitPoint, {}};
  for (const Ref<Collider>& collider : Physics::OverlapCircle(hitPoint.xy(), hitRadius)) {
    result.hits.push_back(collider->object());
  }
  object().position(hitPoint);
  _skeletonAnimation->SetAnimation("strike");
  onHit(result);
}

void Club::MoveOutOfView() { object().position({0, -1500}); }

void Club::ShowStreak(int stars) {
  _skeletonAnimation->SetAnimation("streak-" + std::to_string(std::min(stars, starCount)), false, starsTrack);
  if (stars >= starCount) _skeletonAnimation->AddAnimation("streak-0", false, starsTrack);
}

// The offset grows with the camera's zoom, since the lollipop keeps its size on screen at any zoom.
void ZiduZezudorDiskClubMechanic::OnAim(LollipopUI& lollipop, InputOrientation) {
  _club->Aim(lollipop.object().position() + _club->offset() * View::Current().zoom);
}

void ZiduZezudorDiskClubMechanic::OnRelease(LollipopUI& lollipop, InputOrientation) {
  _club->CheckHits(lollipop.reticleWorldPosition());
}

}  // namespace Tandrel::ZiduZezudor
