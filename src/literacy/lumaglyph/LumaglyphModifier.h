#pragma once

#include "literacy/lumaglyph/LumaglyphDrawMode.h"
#include "literacy/lumaglyph/LumaglyphGPC.h"

namespace Zelmor {

/// Changes what is seen of a Lumaglyph, before and after its draw mode draws.
class LumaglyphModifier : public LumaglyphSetting {
 public:
  virtual void BeforeDraw(Lumaglyph&) const {}
  virtual void AfterDraw(Lumaglyph& lumaglyph) const = 0;
};

/// Shows or hides all cues, and all letters.
class LumaglyphDefaultModifier : public LumaglyphModifier {
 public:
  using VisibilityMode = LumaglyphPhoneme::VisibilityMode;

  VisibilityMode phonemeVisibility() const { return _phonemeVisibility; }
  void phonemeVisibility(VisibilityMode value) { Change(_phonemeVisibility, value); }
  bool isGraphemeVisible() const { return _isGraphemeVisible; }
  void isGraphemeVisible(bool value) { Change(_isGraphemeVisible, value); }

  void AfterDraw(Lumaglyph& lumaglyph) const override;

 private:
  VisibilityMode _phonemeVisibility = VisibilityMode::Visible;
  bool _isGraphemeVisible = false;
};

/// Also draws `replacementCharacter` in place of every letter, while the cues stay where they are.
class LumaglyphReplacedGraphemesModifier : public LumaglyphDefaultModifier {
 public:
  char32_t replacementCharacter() const { return _replacementCharacter; }
  void replacementCharacter(char32_t value) { Change(_replacementCharacter, value); }

  void BeforeDraw(Lumaglyph& lumaglyph) const override;

 private:
  char32_t _replacementCharacter = '*';
};

namespace LumaglyphModifiers {

extern const AssetOf<LumaglyphDefaultModifier> visible, cuesOnly;
/// `cuesHidden` keeps the cues' room. `lettersOnly` gives it up, and suits a letter that is shown without a
/// phoneme.
extern const AssetOf<LumaglyphDefaultModifier> cuesHidden, lettersOnly;
extern const AssetOf<LumaglyphReplacedGraphemesModifier> asterisks;

}  // namespace LumaglyphModifiers
}  // namespace Zelmor
