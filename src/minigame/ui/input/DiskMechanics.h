#pragma once

#include "minigame/ui/actors/MinigameGun.h"
#include "minigame/ui/actors/Spyglass.h"
#include "minigame/ui/input/DiskMechanic.h"

namespace Tandrel {

/// Searches with the spyglass where the finger lets the ring go.
class DiskFinderMechanic : public DiskMechanic {
  void OnRelease(LollipopUI& lollipop, InputOrientation) override;

  Needs<MinigameSpyglass> _spyglass{*this};
};

/// Fires the gun after the nearest body under the ring, or else into the distance. Its lollipops have to look
/// into space for that.
class DiskShooterMechanic : public DiskMechanic {
  void OnRelease(LollipopUI& lollipop, InputOrientation) override;
  /// Which of the bodies under the ring the shot goes after. There is at least one.
  virtual Ref<SceneObject> ChooseTarget(const LollipopUI& lollipop) const;

  Needs<MinigameGun> _gun{*this};
};

}  // namespace Tandrel
