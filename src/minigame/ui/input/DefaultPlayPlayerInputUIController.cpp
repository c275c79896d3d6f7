#include "minigame/ui/input/DefaultPlayPlayerInputUIController.h"

namespace Tandrel {

void DefaultPlayPlayerInputUIController::UsePointer(Pointer& pointer) {
  _currentPlayerPointer = pointer.pointerId;
  OnUsePointer(pointer);
}

void DefaultPlayPlayerInputUIController::ReleasePointer(Pointer& pointer) {
  _currentPlayerPointer = unusedPointerId;
  OnReleasePointer(pointer);
}

void DefaultPlayPlayerInputUIController::OnEnableModule() {
  Listen(_flow->gameStart->onVisit, &DefaultPlayPlayerInputUIController::OnGameStartVisit);
  if (const Ref<MinigamePlayerData> player = playerData()) {
    Listen(player->onInputEnabled, &DefaultPlayPlayerInputUIController::OnInputEnabled);
    OnInputEnabled(player->isInputEnabled());
  }
  HideIfUnused();
}

void DefaultPlayPlayerInputUIController::HideIfUnused() {
  const int count = _players->playerCount();
  if (playerIndex >= count || !playerData() || (count > 1 && playerControlIndex > 0)) SetActive(false);
}

}  // namespace Tandrel
