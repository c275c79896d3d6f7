#pragma once

#include "minigame/framework/motion/Conveyor.h"
#include "minigame/models/MinigameLifecycle.h"
#include "minigame/ui/actors/MinigameGun.h"
#include "minigames/search-shooters/aiming/AimingGameLogic.h"

namespace Tandrel::Aiming {

/// A target that flies past, and glows to show the way.
class ConveyorTarget : public GameTarget {
 public:
  bool isGlowing = false;

 protected:
  /// For the constructor, after the target's other parts.
  void AddGlow(float size);
  void OnLateFrame() override;

 private:
  Ref<SceneObject> _glow;
};

/// The rules of a game whose targets fly past on conveyors, again and again until the gun hits the right one.
/// Each target is a `ConveyorTarget` and carries a `ConveyorObject`.
class ConveyorGameLogic : public AimingGameLogic {
 public:
  std::vector<Ref<ConveyorLayer>> targetConveyors;

  /// Puts each of the round's targets on one of the conveyors. Earlier ones that are in flight end their pass
  /// as decoys, unless they show what is asked for now.
  void SpawnTargetsOnConveyor(const RoundElements& roundElements);

  /// No further pass begins: targets in flight end theirs, and the others are gone.
  void RetireRound();

  /// Takes all targets away, also those in flight.
  void ClearTargetsOnConveyor();

  /// Lets the right target be the next to set off from its conveyor, for a tutorial that shows what to do.
  void PutRightFirst();

  /// Lets the right target glow until it is hit, which counts as a shown answer.
  void ShowTheWay();

 protected:
  void OnEnableModule() override;

  /// Before each pass: the time to change its way or its speed.
  virtual void OnTargetConveyorObjectSetup(const Ref<ConveyorObject>&) {}
  virtual void OnBulletHit(const BulletHitResult& result) { Judge(result.hits); }

  /// Leaves it where it is, for the game to move and to despawn.
  void TakeOffConveyor(const Ref<GameTarget>& target);

  Needs<MinigameGun> gun{*this};

 private:
  void OnTargetConveyorObjectReachEndPoint(const Ref<ConveyorObject>& rider);
  void Despawn(const Ref<GameTarget>& target);
  void SetGlowing(bool value);

  Needs<MinigameLifecycle> _lifecycle{*this};
  MinigameTargets::Targets _roundTargets;
};

}  // namespace Tandrel::Aiming
