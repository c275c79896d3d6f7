#pragma once

#include "engine/drawing/SkeletonAnimation.h"
#include "minigames/search-shooters/paintball/PaintballGameLogic.h"

namespace Tandrel::Paintball {

/// The beach with the elephant who squirts the paint, and the horizon where the painted boats gather.
class Lagoon : public MinigameModule {
 public:
  static constexpr Vec2 trunk{-3, -2.3f};

  Lagoon();

 private:
  void OnEnableModule() override;
  void JoinFleet(Color paint);

  Needs<PaintballGameLogic> _logic{*this};
  Ref<SkeletonAnimation> _elephant;
  int _fleetSize = 0;
};

}  // namespace Tandrel::Paintball
