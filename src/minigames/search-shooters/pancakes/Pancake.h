#pragma once

#include "engine/drawing/Sprite.h"
#include "minigames/search-shooters/aiming/ConveyorGameLogic.h"
#include "minigames/search-shooters/aiming/TargetFace.h"

namespace Tandrel::DorezEdova {

/// Flies from the pan in an arc, with its element on it. A word stays upright while the pancake spins.
class Pancake : public Aiming::ConveyorTarget {
 public:
  static constexpr float width = 3;

  Pancake();

  void Refresh() override { _face->Show(gameElement()); }

  /// The jam spreads all over it.
  void Spread(Color jam);

  /// Wobbles as if it were tickled.
  void Giggle();

  /// Falls on its flat side.
  Routine DropTo(Vec3 plate);

 private:
  void OnEnabled() override;
  void OnLateFrame() override;

  const Ref<SceneObject> _cake;
  Ref<Aiming::TargetFace> _face;
};

}  // namespace Tandrel::DorezEdova
