#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Tandrel::Platformer {

/// A hazard that stays in its place and goes round and round: it rests, warns and attacks.
class StaticObstacleController : public Component {
 public:
  float idleDuration = 1, warningDuration = 1, attackDuration = 1;
  Event<> onIdle, onWarning, onAttack;

  /// Begins with the rest, also when the cycle is under way.
  void StartObstacleRoutine();
  void StopObstacleRoutine() { StopRoutine(_obstacleRoutine); }

 protected:
  virtual void OnIdle() { onIdle(); }
  virtual void OnWarning() { onWarning(); }
  virtual void OnAttack() { onAttack(); }

 private:
  Routine ObstacleRoutine();

  RoutineHandle _obstacleRoutine;
};

}  // namespace Tandrel::Platformer
