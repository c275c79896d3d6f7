#pragma once

#include "app-frame/scenery/Puffin.h"
#include "minigames/search-shooters/pancakes/DorezEdovaGameLogic.h"

namespace Tandrel::DorezEdova {

/// The table on deck: the walrus who tosses the pancakes, the spoon that flicks the jam, and Puffin with his
/// plate, where they pile up.
class Breakfast : public MinigameModule {
 public:
  static constexpr Vec2 pan{-3, -.9f}, jam{-2.2f, -3.1f};

  Breakfast();

 private:
  void OnEnableModule() override;
  Routine Serve(Ref<Pancake> pancake);

  Needs<DorezEdovaGameLogic> _logic{*this};
  Ref<SkeletonAnimation> _cook, _spoon;
  Ref<Puffin> _puffin;
  int _piled = 0;
};

}  // namespace Tandrel::DorezEdova
