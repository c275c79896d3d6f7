#pragma once

#include "engine/drawing/Visual.h"
#include "foundation/Names.h"

namespace Zelmor {

/// For developers: outlines the rectangles of the Lumaglyph on its object.
class LumaglyphDebugTool : public Visual {
 public:
  bool isShowPhonemeRect = true, isShowGraphemeRect = true, isShowGPCRect = true, isShowWorldRect = true;
  Color phonemeDebugColor = 0xFFEB04_rgb, graphemeDebugColor = 0x00FF00_rgb, gpcDebugColor = 0xFF0000_rgb,
        worldRectColor = 0x00FFFF_rgb;

  void Draw(Painter& painter) const override;
};

}  // namespace Zelmor
