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

  Event<const ClubHitResult&> onHit;  ///< Raised for every strike, also one that hits nothing.

  /// The club's offset from the aiming finger, for the learner's hand.
  Vec3 offset() const { return _offset; }
  /// Holds the club raised at that position.
  void Aim(Vec3 position);
  /// Swings the club at that point, and raises `onHit` with all that is within `hitRadius`.
  void CheckHits(Vec3 hitPoint);
  void MoveOutOfView();
  /// Lights that many of the three stars on the club's head. Once all three are lit, they go out again.
  void ShowStreak(int stars);

 private:
  void OnEnableModule() override;
  void OnIsRightHandedValueChange(bool value);

  const Ref<SkeletonAnimation> _skeletonAnimation;
  Vec3 _offset;
};

/// Moves the club with the finger that holds the disk, and strikes at the lollipop's ring when the finger
/// lets go.
class ZiduZezudorDiskClubMechanic : public DiskMechanic {
  void OnGrab(LollipopUI& lollipop, InputOrientation side) override { OnAim(lollipop, side); }
  void OnAim(LollipopUI& lollipop, InputOrientation) override;
  void OnRelease(LollipopUI& lollipop, InputOrientation) override;
  void OnCancel(LollipopUI&, InputOrientation) override { _club->MoveOutOfView(); }

  Needs<Club> _club{*this};
};

}  // namespace Tandrel::ZiduZezudor
