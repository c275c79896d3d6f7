#pragma once

#include "minigame/models/MinigameInputStruggleDetector.h"
#include "minigame/models/rounds/MinigameTargets.h"
#include "minigame/ui/actors/MinigameVFXPlayer.h"
#include "minigame/ui/input/MinigameInputUI.h"
#include "minigame/ui/screens/MinigameHUDUI.h"

namespace Tandrel::Aiming {

/// The rules of every game in which holding the disk arms a shot and letting go fires it. The scene's
/// `DiskMechanic` does the firing; a game passes what was hit on to `Judge`.
class AimingGameLogic : public GameLogicController {
 public:
  Event<> onCorrectTarget, onErrorTarget, onCloseMissTarget;
  Event<Pointer&> onDiskExecute;  ///< A shot is armed.
  Event<Pointer&> onDiskUp;       ///< An armed shot is fired. The input is closed by then.
  /// The disk was only tapped, whatever that hit, or was let go without a slide and hit no target. That is no
  /// answer, and the input is open.
  Event<> onFumble;

  Needs<MinigameTargets> targets{*this};

  /// Opens or closes the disks, and the prompt and help buttons with them. A finger that already rests on a
  /// disk counts as a press.
  void SetActiveInput(bool value);

  /// Whether a right target lies near the point. By default both lie in the flat play field.
  virtual bool IsCloseMiss(Vec3 hitPoint) const;

  /// The target that the last judged shot hit, the right one before any other; nothing after a miss or a tap.
  const Ref<GameTarget>& hitTarget() const { return _hitTarget; }

 protected:
  void OnEnableModule() override;

  /// Raises the answer that these hits give. A game that knows close misses passes the point of impact.
  void Judge(const std::vector<Ref<SceneObject>>& hits, std::optional<Vec3> hitPoint = {});

  Needs<MinigameInputDiskUI> diskUI{*this};

 private:
  void OnDiskUIExecute(Pointer& finger);
  void OnDiskUIUp(Pointer& finger);

  Needs<MinigameHUDUI> _hudUI{*this};
  Needs<MinigameInputCommitmentTracker> _inputCommitmentTracker{*this};
  Needs<MinigameVFXPlayer> _vfxPlayer{*this, Optional};
  Ref<GameTarget> _hitTarget;
  double _heldSince = 0;
  bool _isReadyToFire = false, _wasAimed = true, _wasTapped = false;
};

}  // namespace Tandrel::Aiming
