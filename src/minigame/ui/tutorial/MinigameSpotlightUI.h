#pragma once

#include <map>

#include "engine/drawing/Shade.h"
#include "minigame/models/MinigameFlow.h"
#include "minigame/ui/MinigameUI.h"
#include "minigame/ui/tutorial/Mark.h"

namespace Tandrel {

/// The dusk that falls over a tutorial; each hole in it is a spotlight with a golden rim.
class Dusk : public Shade {
 public:
  Dusk();
};

/// Darkens the play field, below the game's buttons, except for spotlights on what the tutorial is about. A
/// spotlight is made when its index is first used. Hiding the screen stops them all; the tutorial's end hides
/// it.
class MinigameSpotlightUI : public MinigameUI {
 public:
  MinigameSpotlightUI();

  /// The size of a spotlight on a place or on a thing without a visual. Any other spotlight fits its thing.
  Vec2 spotlightSize{320, 320};

  void Point(size_t index, const Mark& target);
  void Point(size_t index, Vec2 anchoredPosition, const Quaternion& rotation, Vec3 scale);
  /// Follows the target. If the target is destroyed, the spotlight stays where it is.
  void StartFollow(size_t index, const Mark& target);
  /// Shows the spotlight where it was last placed.
  void Setup(size_t index) { spotlight(index).SetActive(true); }
  void Stop(size_t index);
  void StopAll();
  void DespawnAll();
  const std::vector<Ref<Hole>>& spotlights() const { return _spotlights; }

 private:
  void OnEnableModule() override;
  void OnHide() override { StopAll(); }
  void OnLateFrame() override;
  Hole& spotlight(size_t index);
  void Fit(Hole& spotlight, const Mark& target) const;

  Needs<MinigameFlow> _flow{*this, Optional};
  const Ref<Dusk> _dusk;
  std::vector<Ref<Hole>> _spotlights;
  std::map<size_t, Mark> _followed;
};

}  // namespace Tandrel
