#pragma once

#include "minigame/ui/input/DiskMechanic.h"
#include "minigame/ui/tutorial/MinigameSpotlightUI.h"
#include "minigames/cards-memory/fishing/FishingRod.h"

namespace Tandrel {
class LookingGlass;
}

namespace Tandrel::Fishing {

/// Holding a disk casts the hook and brings a looking glass, in which the fish below it is seen large.
/// Letting go hooks that fish. A closed disk turns grey, unless the tutorial is showing it.
class DiskFishingMechanic : public DiskMechanic {
 public:
  DiskFishingMechanic();

  /// Shows the glass of that side as a finger there would hold it, and answers where its middle is.
  Vec2 ShowGlass(InputOrientation side, Vec3 finger);
  void HideGlass(InputOrientation side);
  /// From the middle of that side's glass to the finger, in a canvas's units.
  static Vec2 GripOf(InputOrientation side);

 private:
  struct Glass {
    Ref<LookingGlass> frame;
    Ref<FishBody> seen;
  };

  void OnEnableModule() override;
  void OnLateFrame() override;
  void OnGrab(LollipopUI& lollipop, InputOrientation side) override;
  void OnAim(LollipopUI& lollipop, InputOrientation side) override;
  void OnRelease(LollipopUI& lollipop, InputOrientation side) override;
  void OnCancel(LollipopUI& lollipop, InputOrientation side) override;

  Needs<FishingRod> _rod{*this};
  Needs<MinigameInputDiskUI> _diskUI{*this};
  Needs<MinigameInputLollipopUI> _lollipopUI{*this};
  Needs<MinigameSpotlightUI> _spotlightUI{*this, Optional};
  std::map<InputOrientation, Glass> _glasses;
};

}  // namespace Tandrel::Fishing
