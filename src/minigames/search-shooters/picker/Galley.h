#pragma once

#include "engine/drawing/Particles.h"
#include "engine/drawing/SkeletonAnimation.h"
#include "minigame/models/rounds/MinigameTargetGameElement.h"
#include "minigames/search-shooters/picker/PickerGameLogic.h"

namespace Tandrel::Picker {

/// The ship's kitchen, in which the walrus cheers or puzzles over each pick.
class Galley : public MinigameModule {
 public:
  explicit Galley(Canvas& backdrop);

  bool showsOrders = false;  ///< Pins a picture of what is ordered to the wall.

 private:
  void OnEnableModule() override;
  void Cheer();
  void Puzzle();
  void PinUp(GameElementRef order);

  Needs<PickerGameLogic> _logic{*this};
  Needs<MinigameTargetGameElement> _target{*this};
  Ref<SkeletonAnimation> _baker;
  Ref<Particles> _sparkle;
  Ref<Panel> _note;
  Ref<Image> _order;
};

}  // namespace Tandrel::Picker
