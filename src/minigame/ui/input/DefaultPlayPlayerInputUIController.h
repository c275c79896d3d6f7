#pragma once

#include "engine/input/Pointer.h"
#include "engine/ui/CanvasGroup.h"
#include "minigame/models/MinigameFlow.h"
#include "minigame/ui/input/MinigamePlayer.h"

namespace Tandrel {

/// Assigns the control on its object to one player. The control is interactable while that player's input is
/// enabled, and is switched off if they don't play. Where several play, each keeps only their first control.
class DefaultPlayPlayerInputUIController : public MinigameModule {
 public:
  static constexpr int unusedPointerId = -999;

  explicit DefaultPlayPlayerInputUIController(int playerIndex, int playerControlIndex = 0)
      : playerIndex(playerIndex), playerControlIndex(playerControlIndex) {}

  const int playerIndex, playerControlIndex;

  const Ref<CanvasGroup>& canvasGroup() const { return _canvasGroup; }
  template <class T = MinigamePlayerData>
  Ref<T> playerData() const {
    return _players->GetPlayer<T>(playerIndex);
  }

  int currentPlayerPointerId() const { return _currentPlayerPointer; }
  bool isPlayerPointerInUse() const { return _currentPlayerPointer != unusedPointerId; }
  bool IsPointerCurrent(const Pointer& pointer) const { return pointer.pointerId == _currentPlayerPointer; }
  void UsePointer(Pointer& pointer);
  void ReleasePointer(Pointer& pointer);

  virtual void OnInputHidden(bool isHidden) { _canvasGroup->alpha = isHidden ? 0 : 1; }

 protected:
  void OnEnableModule() override;
  virtual void OnInputEnabled(bool isEnabled) { _canvasGroup->interactable(isEnabled); }
  virtual void OnUsePointer(Pointer&) {}
  virtual void OnReleasePointer(Pointer&) {}
  virtual void OnGameStartVisit() { HideIfUnused(); }

 private:
  void HideIfUnused();

  Needs<MinigameFlow> _flow{*this};
  Needs<MinigamePlayer> _players{*this};
  const Ref<CanvasGroup> _canvasGroup = GetOrAttach<CanvasGroup>();
  int _currentPlayerPointer = unusedPointerId;
};

}  // namespace Tandrel
