#pragma once

#include "minigame/ui/actors/MinigameGun.h"
#include "minigame/ui/actors/Spyglass.h"
#include "minigame/ui/input/DiskMechanic.h"

namespace Tandrel {

/// Searches with the spyglass at the reticle when the finger lets go.
class DiskFinderMechanic : public DiskMechanic {
  void OnRelease(LollipopUI& lollipop, InputOrientation) override;

  Needs<MinigameSpyglass> _spyglass{*this};
};

/// Fires a homing shot at the nearest collider under the reticle, or else into the distance. The lollipops
/// need `DetectionMode::ThreeD`.
class DiskShooterMechanic : public DiskMechanic {
  void OnRelease(LollipopUI& lollipop, InputOrientation) override;
  /// Which of the bodies under the ring the shot goes after. There is at least one.
  virtual Ref<SceneObject> ChooseTarget(const LollipopUI& lollipop) const;

  Needs<MinigameGun> _gun{*this};
};

}  // namespace Tandrel
