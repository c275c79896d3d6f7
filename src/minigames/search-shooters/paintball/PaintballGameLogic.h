#pragma once

#include "minigame/framework/motion/MinigameRoamingAIAgent2DGroup.h"
#include "minigame/framework/spawning/MinigamePoints.h"
#include "minigame/ui/actors/MinigameGun.h"
#include "minigame/ui/actors/MinigameObstacles.h"
#include "minigames/search-shooters/aiming/AimingGameLogic.h"
#include "minigames/search-shooters/paintball/PaintballAudio.h"

namespace Tandrel::Paintball {

/// A round's boats sail in and roam among bushes and rocks until the right one is painted. Cover is told
/// apart by "Bush" or "Rock" in its name.
class PaintballGameLogic : public Aiming::AimingGameLogic {
 public:
  Event<Color> onSailPainted;

  void SetupGame();
  void CleanupGame();
  void SetupRound(const RoundElements& roundElements);

  /// The boats stay where they arrive, far from the disks so that there is a slide to show.
  void SetupOnboardingRound(const RoundElements& roundElements);

  void StartMoveTargetsOffscreenRoutine(Event<> onAllOffscreen);

 private:
  void OnEnableModule() override;
  void SpawnTargets(const RoundElements& roundElements);
  void OnGunBulletHit(const BulletHitResult& hitResult);
  void OnAgentArrived(const Ref<SimpleAIAgent2D>& agent);
  Routine MoveTargetsOffscreen(Event<> onAllOffscreen);

  Needs<MinigameScreenPoints> _screenPoints{*this};
  Needs<MinigameObstacles> _obstacles{*this};
  Needs<MinigameRoamingAIAgent2DGroup> _roamingAgents{*this};
  Needs<MinigameGun> _gun{*this};
  Needs<PaintballAudio> _audio{*this};
  RoutineHandle _moveTargetsOffscreenRoutine;
};

}  // namespace Tandrel::Paintball
