#pragma once

#include <map>

#include "engine/drawing/Shade.h"
#include "minigame/ui/MinigameUI.h"
#include "minigame/ui/tutorial/Mark.h"

namespace Tandrel {

/// The dusk that falls over a tutorial; each hole in it is a spotlight with a golden rim.
class Dusk : public Shade {
 public:
  Dusk();
};

/// Lays the play field in the dark, below the game's buttons, but for what the tutorial is about. Spotlights
/// are made as their numbers are named; hiding the screen stops them all.
class MinigameSpotlightUI : public MinigameUI {
 public:
  MinigameSpotlightUI();

  /// For a place, or a thing that shows nothing; any other spotlight fits its thing.
  Vec2 spotlightSize{320, 320};

  void Point(size_t index, const Mark& target);
  void Point(size_t index, Vec2 anchoredPosition, const Quaternion& rotation, Vec3 scale);
  /// Stays on the target; where that is gone, it stays where it is.
  void StartFollow(size_t index, const Mark& target);
  /// Shows it where it is.
  void Setup(size_t index) { spotlight(index).SetActive(true); }
  void Stop(size_t index);
  void StopAll();
  void DespawnAll();
  const std::vector<Ref<Hole>>& spotlights() const { return _spotlights; }

 private:
  void OnHide() override { StopAll(); }
  void OnLateFrame() override;
  Hole& spotlight(size_t index);
  void Fit(Hole& spotlight, const Mark& target) const;

  const Ref<Dusk> _dusk;
  std::vector<Ref<Hole>> _spotlights;
  std::map<size_t, Mark> _followed;
};

}  // namespace Tandrel
