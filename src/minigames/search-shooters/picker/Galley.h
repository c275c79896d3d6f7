#pragma once

#include "engine/drawing/Particles.h"
#include "engine/drawing/SkeletonAnimation.h"
#include "minigame/models/MinigameInfo.h"
#include "minigame/models/rounds/MinigameTargetGameElement.h"
#include "minigames/search-shooters/picker/PickerGameLogic.h"

namespace Tandrel::Picker {

/// The ship's kitchen, in which the walrus cheers or puzzles over each pick.
class Galley : public MinigameModule {
 public:
  explicit Galley(Canvas& backdrop);

  bool showsOrders = false;  ///< The walrus holds up a picture of what is ordered.

 private:
  void OnEnableModule() override;
  void Cheer();
  void Puzzle();
  void HoldUp(GameElementRef order);
  /// The title and the written orders hang where he stands, so he goes behind the counter meanwhile.
  void Duck(bool value);

  Needs<PickerGameLogic> _logic{*this};
  Needs<MinigameTargetGameElement> _target{*this};
  Needs<MinigameFlow> _flow{*this};
  Needs<MinigameInfo> _info{*this};
  Ref<SkeletonAnimation> _baker;
  Ref<Particles> _sparkle;
  Ref<Panel> _note;
  Ref<Image> _order;
};

}  // namespace Tandrel::Picker
