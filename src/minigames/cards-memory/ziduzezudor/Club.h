#pragma once

#include "minigame/ui/input/DiskMechanic.h"

namespace Engine {
class SkeletonAnimation;
}

namespace Tandrel::ZiduZezudor {

struct ClubHitResult {
  Vec3 hitPoint;
  std::vector<Ref<SceneObject>> hits;
};

/// The squeaky mallet. It swings from the side of the learner's hand, and is out of view between strikes.
class Club : public MinigameModule {
 public:
  Club();

  float hitRadius = .5f;
  Vec3 rightHandedOffset{1, 1, 1}, leftHandedOffset{1, 1, 1};

  Event<const ClubHitResult&> onHit;  ///< Also when nothing was there.

  /// Where it hangs from the finger that aims.
  Vec3 offset() const { return _offset; }
  /// Holds it ready to strike there.
  void Aim(Vec3 position);
  /// Strikes there.
  void CheckHits(Vec3 hitPoint);
  void MoveOutOfView();
  /// Lights so many of the three stars on its head. All three shine only for a moment.
  void ShowStreak(int stars);

 private:
  void OnEnableModule() override;
  void OnIsRightHandedValueChange(bool value);

  const Ref<SkeletonAnimation> _skeletonAnimation;
  Vec3 _offset;
};

/// Has the club go with the finger that holds the disk, and strike under the ring when it lets go.
class ZiduZezudorDiskClubMechanic : public DiskMechanic {
  void OnGrab(LollipopUI& lollipop, InputOrientation side) override { OnAim(lollipop, side); }
  void OnAim(LollipopUI& lollipop, InputOrientation) override;
  void OnRelease(LollipopUI& lollipop, InputOrientation) override;
  void OnCancel(LollipopUI&, InputOrientation) override { _club->MoveOutOfView(); }

  Needs<Club> _club{*this};
};

}  // namespace Tandrel::ZiduZezudor
