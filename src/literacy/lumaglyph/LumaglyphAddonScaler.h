#pragma once

#include "literacy/lumaglyph/Lumaglyph.h"

namespace Zelmor {

/// Keeps add-ons such as plates, pictures and box colliders fitted around the letters and cues of a
/// Lumaglyph. The fit ignores the Lumaglyph's own scale, and sizes are in the units of its parent.
class LumaglyphAddonScaler : public Component {
 public:
  Ref<Lumaglyph> lumaglyph;  ///< If unset, the nearest one on this object or above.
  Vec2 padding;              ///< Added to the text's size.
  std::vector<Ref<SceneObject>> addOns;

  /// Raised after each fit with the centre in the world, the size, and the scale from that size to world
  /// units.
  Event<Vec2> onPositionRefresh, onSizeRefresh, onScaleRefresh;

  bool canScale() const { return lumaglyph && !lumaglyph->gpcs().empty(); }
  void Refresh();

 private:
  void OnEnabled() override;
  void OnLateFrame() override;

  uint32_t _fittedPlace = 0;
  Vec2 _fittedPadding;
};

}  // namespace Zelmor
