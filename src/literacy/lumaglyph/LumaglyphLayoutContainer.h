#pragma once

#include "literacy/lumaglyph/Lumaglyph.h"

namespace Zelmor {

/// Holds a Lumaglyph and centres its letters and cues together; on a canvas it asks the layout for the room
/// of both. The constructor passes its arguments on to the Lumaglyph.
///
///   card->Add<LumaglyphLayoutContainer>("sh-sh/i-i1/p-p")->lumaglyph->order = 1;
class LumaglyphLayoutContainer : public Visual {
 public:
  template <class... Args>
  explicit LumaglyphLayoutContainer(Args&&... args) : lumaglyph(Add<Lumaglyph>(std::forward<Args>(args)...)) {
    takesTouch = false;
    lumaglyph->onRefresh += {this, &LumaglyphLayoutContainer::PositionElement};
  }

  const Ref<Lumaglyph> lumaglyph;

  Vec2 Measure(float width) const override;
  bool Arrange() override;

 private:
  void PositionElement();
};

}  // namespace Zelmor
