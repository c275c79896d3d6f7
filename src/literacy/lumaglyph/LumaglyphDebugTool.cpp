#include "literacy/lumaglyph/LumaglyphDebugTool.h"

#include "engine/drawing/Painter.h"
#include "literacy/lumaglyph/Lumaglyph.h"

namespace Zelmor {

void LumaglyphDebugTool::Draw(Painter& painter) const {
  const auto outline = [&](bool isShown, Color border, Rect place) {
    if (isShown) painter.Draw({.border = border, .borderWidth = 2}, place, white, unit());
  };
  const Ref<Lumaglyph> lumaglyph = Get<Lumaglyph>();
  for (const LumaglyphGPC& gpc : lumaglyph->gpcs()) {
    outline(isShowGPCRect, gpcDebugColor, gpc.place());
    outline(isShowGraphemeRect, graphemeDebugColor, gpc.grapheme.place());
    for (const auto& phoneme : gpc.phonemes) outline(isShowPhonemeRect, phonemeDebugColor, phoneme->place());
  }
  outline(isShowWorldRect, worldRectColor, lumaglyph->place());
}

}  // namespace Zelmor
