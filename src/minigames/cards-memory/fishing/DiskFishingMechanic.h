#pragma once

#include "minigame/ui/input/DiskMechanic.h"
#include "minigame/ui/tutorial/MinigameSpotlightUI.h"
#include "minigames/cards-memory/fishing/FishingRod.h"

namespace Tandrel {
class LookingGlass;
}

namespace Tandrel::Fishing {

/// Holding a disk casts the hook and shows a looking glass, which enlarges the fish under it. Letting go
/// hooks that fish. A disk that isn't interactable turns grey, unless the tutorial's spotlights are on.
class DiskFishingMechanic : public DiskMechanic {
 public:
  DiskFishingMechanic();

  /// Shows that side's looking glass as if a finger at `finger` held its handle, and returns the middle of
  /// the glass.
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
  bool IsOnSomething(const LollipopUI&) const override {
    return bool(Fish::Under(_rod->hookDestinationPoint.xy()));
  }

  Needs<FishingRod> _rod{*this};
  Needs<MinigameInputDiskUI> _diskUI{*this};
  Needs<MinigameInputLollipopUI> _lollipopUI{*this};
  Needs<MinigameSpotlightUI> _spotlightUI{*this, Optional};
  std::map<InputOrientation, Glass> _glasses;
};

}  // namespace Tandrel::Fishing
