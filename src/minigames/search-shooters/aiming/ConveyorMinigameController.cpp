#include "minigames/search-shooters/aiming/ConveyorMinigameController.h"

namespace Tandrel::Aiming {

void ConveyorMinigameController::SetupRound() {
  _errors = 0;
  _conveyorLogic->SpawnTargetsOnConveyor(roundElements);
  OnTargetsSpawned();
}

void ConveyorMinigameController::OnFinishErrorEvent() {
  if (++_errors >= 2) _conveyorLogic->ShowTheWay();
  StartPrompt();
}

void ConveyorMinigameController::OnGameEndVisit() {
  _conveyorLogic->RetireRound();
  AimingMinigameController::OnGameEndVisit();
}

}  // namespace Tandrel::Aiming
