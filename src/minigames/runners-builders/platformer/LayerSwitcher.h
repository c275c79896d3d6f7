#pragma once

#include "engine/core/Component.h"
#include "engine/core/Layers.h"
#include "foundation/Names.h"

namespace Tandrel::Platformer {

/// Chooses the one layer that a character's next move collides with: that of what lies just under its box, or
/// else the base layer. So the character rises through the platforms of other layers and lands on them.
class LayerSwitcher : public Component {
 public:
  /// The first name is the base layer, and an earlier one wins over a later one. The probe looks for all.
  explicit LayerSwitcher(std::vector<std::string> layerNamesPriority);

  LayerMask collisionMask = 0;  ///< The layer that was chosen last.
  LayerMask layerMask = 0;      ///< What the probe looks for.
  const std::vector<std::string> layerNamesPriority;
  float skinWidth = .5f;  ///< How far the probe reaches beyond the move.

  LayerMask GetCurrentLayer(float velocityY);
  LayerMask GetBaseLayer();
  void SetLayer(const std::string& layerName) { collisionMask = LayersNamed({layerName}); }
  /// The preferred one of both; a name that isn't listed loses.
  std::string GetLayerPriority(const std::string& layer1Name, const std::string& layer2Name) const;

 private:
  void OnLateFrame() override { _currentLayerName.clear(); }

  std::string _currentLayerName;  // the best of this frame's probes
};

}  // namespace Tandrel::Platformer
