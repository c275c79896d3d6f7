#pragma once

#include "literacy/lumaglyph/Lumaglyph.h"

namespace Zelmor {

/// The GPCs of one word of a drawn text, with the blank behind it.
class LumaglyphWord {
 public:
  std::vector<Ref<LumaglyphGPC>> gpcList;

  float phonemeAlpha() const { return _phonemeAlpha; }
  void phonemeAlpha(float value);

 private:
  float _phonemeAlpha = 1;
};

/// Cuts a drawn text into its words, which hold until it is drawn with another text.
class LumaglyphWordExtractor : public Component {
 public:
  Ref<Lumaglyph> lumaglyph = Get<Lumaglyph>();
  std::vector<LumaglyphWord> lumaglyphWords;

  void ExtractWords();
};

}  // namespace Zelmor
