#include "literacy/lumaglyph/LumaglyphLayoutContainer.h"

#include "engine/ui/Layout.h"

namespace Zelmor {

Vec2 LumaglyphLayoutContainer::Measure(float width) const {
  return Engine::Measure(lumaglyph->object(), width);
}

bool LumaglyphLayoutContainer::Arrange() {
  Place(lumaglyph->object(), object().bounds);
  PositionElement();
  return true;
}

void LumaglyphLayoutContainer::PositionElement() {
  Vec2 middle = lumaglyph->place().Centre();
  if (object().isOnCanvas()) middle.x = 0;  // on a canvas the label's own alignment decides x
  if (lumaglyph->verticalAlign != Align::Centre) middle.y = lumaglyph->phonemeRowHeight() / 2;
  lumaglyph->object().PlaceByLayout(object().bounds.Centre() - middle);
}

}  // namespace Zelmor
