#pragma once

#include "literacy/lumaglyph/Lumaglyph.h"

namespace Zelmor {

/// Keeps plates, pictures and box colliders fitted around the letters and cues of a Lumaglyph, as they are
/// without the text's own scale. Sizes are in the units of the text's parent.
class LumaglyphAddonScaler : public Component {
 public:
  Ref<Lumaglyph> lumaglyph;  ///< Nothing: the nearest one on this object or above.
  Vec2 padding;              ///< Added to the text's size.
  std::vector<Ref<SceneObject>> addOns;

  /// After each fit: the middle in the world, the size, and what turns that size into the world's units.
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
