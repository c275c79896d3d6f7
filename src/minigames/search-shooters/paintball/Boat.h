#pragma once

#include "engine/drawing/Sprite.h"
#include "minigame/models/rounds/GameTarget.h"
#include "minigames/search-shooters/aiming/TargetFace.h"

namespace Tandrel::Paintball {

/// A toy boat with its element on a white sail. Its place is the middle of the sail.
class Boat : public GameTarget {
 public:
  static constexpr float widest = 3.2f;
  static constexpr float waterline = -2.1f;

  Boat();

  /// What floats lower on the screen lies in front.
  static int OrderAt(float y) { return int(-10 * y); }

  void Refresh() override;

  /// The paint spreads over the whole sail.
  void Soak(Color paint);
  void Dye(Color paint) { _sail->color = paint; }

  /// Rocks as if it were tickled.
  void Giggle();

 private:
  void OnFrame() override;

  const Ref<SortingGroup> _group;
  const Ref<SceneObject> _rig;
  Ref<Sprite> _sail, _cutout, _mast;
  Ref<Aiming::TargetFace> _face;
  const float _phase;
};

}  // namespace Tandrel::Paintball
