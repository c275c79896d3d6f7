#include "minigames/runners-builders/platformer/StaticObstacleController.h"

namespace Tandrel::Platformer {

void StaticObstacleController::StartObstacleRoutine() {
  StopObstacleRoutine();
  _obstacleRoutine = StartRoutine(ObstacleRoutine());
}

Routine StaticObstacleController::ObstacleRoutine() {
  for (;;) {
    OnIdle();
    co_await Seconds(idleDuration);
    OnWarning();
    co_await Seconds(warningDuration);
    OnAttack();
    co_await Seconds(attackDuration);
  }
}

}  // namespace Tandrel::Platformer
