#include "literacy/lumaglyph/LumaglyphWordExtractor.h"

namespace Zelmor {

void LumaglyphWord::phonemeAlpha(float value) {
  _phonemeAlpha = value;
  for (const Ref<LumaglyphGPC>& gpc : gpcList) {
    if (!gpc) continue;
    for (const auto& phoneme : gpc->phonemes) phoneme->alpha(value);
  }
}

void LumaglyphWordExtractor::ExtractWords() {
  lumaglyphWords.clear();
  bool beginsWord = true;
  for (LumaglyphGPC& element : lumaglyph->gpcs()) {
    if (beginsWord) lumaglyphWords.emplace_back();
    lumaglyphWords.back().gpcList.push_back(element);
    beginsWord = element.gpc == GPC::space;
  }
}

}  // namespace Zelmor
