#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Math.h"
#include "foundation/Names.h"

namespace Zelmor {

class LetterLoadableSet;
class Lumaglyph;

/// The base of draw modes and modifiers. One asset serves many Lumaglyphs, which all refresh when its
/// `version` changes.
class LumaglyphSetting : public Asset {
 public:
  uint32_t version() const { return _version; }
  void SetDirtyFlag() { ++_version; }

 protected:
  template <class T>
  void Change(T& field, const T& value) {
    if (field != value) SetDirtyFlag();
    field = value;
  }

 private:
  uint32_t _version = 0;
};

/// Decides which GPCs a Lumaglyph has and where their cues stand.
class LumaglyphDrawMode : public LumaglyphSetting {
 public:
  virtual std::string TextFor(const std::string& rawText) const { return rawText; }
  /// Whether each line needs room for cues above it.
  virtual bool hasPhonemeRow() const { return false; }
  virtual void Draw(Lumaglyph& lumaglyph) const = 0;
};

/// Puts one cue above the first letter of each grapheme. Cues above narrow letters move apart, and if that
/// takes one too far from its letter, all cues shrink.
class LumaglyphDefaultDrawMode : public LumaglyphDrawMode {
 public:
  bool hasPhonemeRow() const override { return true; }
  void Draw(Lumaglyph& lumaglyph) const override;
};

/// Shows only the text's first letter, with a cue for each phoneme that it can spell: one stands above it,
/// two at its sides, three at its sides and above.
class LumaglyphLetterDrawMode : public LumaglyphDrawMode {
 public:
  const Ref<LetterLoadableSet>& letterLoadableSet() const { return _letterLoadableSet; }
  void letterLoadableSet(const Ref<LetterLoadableSet>& value) { Change(_letterLoadableSet, value); }
  // Added to the places of the cues, in the text's own coordinates.
  Vec2 topOffset() const { return _topOffset; }
  void topOffset(Vec2 value) { Change(_topOffset, value); }
  Vec2 leftOffset() const { return _leftOffset; }
  void leftOffset(Vec2 value) { Change(_leftOffset, value); }
  Vec2 rightOffset() const { return _rightOffset; }
  void rightOffset(Vec2 value) { Change(_rightOffset, value); }

  std::string TextFor(const std::string& rawText) const override;
  void Draw(Lumaglyph& lumaglyph) const override;

 private:
  Ref<LetterLoadableSet> _letterLoadableSet;
  Vec2 _topOffset, _leftOffset, _rightOffset;
};

/// Shows the text without cues.
class LumaglyphParagraphDrawMode : public LumaglyphDrawMode {
 public:
  void Draw(Lumaglyph& lumaglyph) const override;
};

namespace LumaglyphDrawModes {

extern const AssetOf<LumaglyphDefaultDrawMode> words;
extern const AssetOf<LumaglyphLetterDrawMode> letter;
extern const AssetOf<LumaglyphParagraphDrawMode> paragraph;

}  // namespace LumaglyphDrawModes
}  // namespace Zelmor
