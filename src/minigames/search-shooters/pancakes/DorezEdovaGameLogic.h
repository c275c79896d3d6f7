#pragma once

#include "engine/core/Random.h"
#include "minigame/framework/LerpVariables.h"
#include "minigame/models/MinigameAdaptiveness.h"
#include "minigame/models/MinigameComplexity.h"
#include "minigame/ui/SoundSets.h"
#include "minigame/ui/actors/MinigameObstacles.h"
#include "minigames/search-shooters/aiming/ConveyorGameLogic.h"
#include "minigames/search-shooters/pancakes/Pancake.h"
#include "progress/MinigameVariables.h"

namespace Tandrel::DorezEdova {

/// How the game is tuned. The pancakes fly faster as the child gets better.
struct DorezEdovaMinigameData {
  FloatLerp targetSpeed{1, 2, MinigameVariables::gamingAdaptiveness};
  float topSpeedAtFun = 1.25f;  ///< On the first level they fly no faster, so that a slow child can follow.
  float minTargetSpeedMultiplier = 1, maxTargetSpeedMultiplier = 1.5f;
  float minTargetSpinMultiplier = 1, maxTargetSpinMultiplier = 1.5f;
  float tossInterval = 3.5f;  ///< Seconds at a speed of 1, in which a pancake flies its own width.

  // Each call draws anew.
  float speedMultiplier() const { return Random::Range(minTargetSpeedMultiplier, maxTargetSpeedMultiplier); }
  float spinSpeedMultiplier() const {
    return Random::Range(minTargetSpinMultiplier, maxTargetSpinMultiplier);
  }
};

/// A round's pancakes are tossed one after another, over and over, until the right one gets its jam. From
/// Tricky on a bell hangs in the way and their speeds differ; at Crazy they spin.
class DorezEdovaGameLogic : public Aiming::ConveyorGameLogic {
 public:
  DorezEdovaMinigameData data;

  Event<> onTossed;
  Event<Ref<Pancake>> onJammed;  ///< The right one. It has left its conveyor, for the listener to despawn.

  void SetupGame();

  /// The pancake that was last to leave the pan.
  const Ref<Pancake>& lastTossed() const { return _lastTossed; }

 private:
  void OnEnableModule() override;
  void OnTargetConveyorObjectSetup(const Ref<ConveyorObject>& rider) override;
  void OnBulletHit(const BulletHitResult& result) override;
  float speed() const;
  void UpdateConveyorSpeedFactor();
  Routine TossInTurn();

  Needs<MinigameAdaptiveness> _adaptiveness{*this};
  Needs<MinigameComplexity> _complexity{*this};
  Needs<MinigameObstacles> _obstacles{*this};
  Needs<DorezEdovaAudio> _audio{*this};
  Ref<Pancake> _lastTossed;
  RoutineHandle _tossing;
  int _tossCount = 0;
  bool _isTargetSpinning = false, _shouldVarySpeed = false;
};

}  // namespace Tandrel::DorezEdova
