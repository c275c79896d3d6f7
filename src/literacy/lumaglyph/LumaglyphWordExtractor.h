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

/// Groups the GPCs of a drawn Lumaglyph into words. The words are valid until the Lumaglyph draws another
/// text.
class LumaglyphWordExtractor : public Component {
 public:
  Ref<Lumaglyph> lumaglyph = Get<Lumaglyph>();
  std::vector<LumaglyphWord> lumaglyphWords;

  void ExtractWords();
};

}  // namespace Zelmor
