#include "literacy/lumaglyph/LumaglyphModifier.h"

#include "literacy/lumaglyph/Lumaglyph.h"

namespace Zelmor {

void LumaglyphDefaultModifier::AfterDraw(Lumaglyph& lumaglyph) const {
  for (LumaglyphGPC& gpc : lumaglyph.gpcs()) {
    for (const auto& phoneme : gpc.phonemes) phoneme->visibility(_phonemeVisibility);
    gpc.grapheme.isVisible(_isGraphemeVisible);
  }
}

void LumaglyphReplacedGraphemesModifier::BeforeDraw(Lumaglyph& lumaglyph) const {
  lumaglyph.DisguiseAs(_replacementCharacter);
}

namespace LumaglyphModifiers {

using enum LumaglyphPhoneme::VisibilityMode;

template <class Modifier, LumaglyphPhoneme::VisibilityMode cues>
static void ShowLetters(Modifier& modifier) {
  modifier.phonemeVisibility(cues);
  modifier.isGraphemeVisible(true);
}

const AssetOf<LumaglyphDefaultModifier> visible("Visible", ShowLetters<LumaglyphDefaultModifier, Visible>),
    cuesOnly("Cues only"), cuesHidden("Cues hidden", ShowLetters<LumaglyphDefaultModifier, Hidden>),
    lettersOnly("Letters only", ShowLetters<LumaglyphDefaultModifier, Exclude>);
const AssetOf<LumaglyphReplacedGraphemesModifier> asterisks(
    "Asterisks", ShowLetters<LumaglyphReplacedGraphemesModifier, Visible>);

}  // namespace LumaglyphModifiers
}  // namespace Zelmor
