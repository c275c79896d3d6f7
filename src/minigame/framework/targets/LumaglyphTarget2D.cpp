#include "minigame/framework/targets/LumaglyphTarget2D.h"

#include "literacy/lumaglyph/Lumaglyph.h"
#include "minigame/framework/targets/SpriteGroup.h"

namespace Tandrel {

void LumaglyphTarget2D::lumaglyph(const Ref<Lumaglyph>& value) {
  _lumaglyph = value;
  SetDirtyFlag();
}

void LumaglyphTarget2D::sizing(const Sizing& value) {
  _sizing = value;
  SetDirtyFlag();
}

GPCText LumaglyphTarget2D::gPCText() const {
  if (gameElement()) return gameElement()->gPCText;
  return _lumaglyph ? _lumaglyph->gPCText() : GPCText();
}

void LumaglyphTarget2D::gPCText(GPCText value) {
  if (_lumaglyph) _lumaglyph->gPCText(std::move(value));
  SetDirtyFlag();
}

void LumaglyphTarget2D::Refresh() {
  if (_lumaglyph) {
    if (gameElement()) _lumaglyph->gPCText(gameElement()->gPCText);
    _lumaglyph->Refresh();
    _lumaglyph->SetAlpha(opacity());
    if (const Ref<SpriteGroup> group = spriteGroup()) FitToWord(*group);
  }
  SpriteTarget2D::Refresh();
}

void LumaglyphTarget2D::FitToWord(SpriteGroup& group) const {
  // The word is measured locally, since in the world a target may be turned, or tiny while it pops up.
  const Vec2 word = _lumaglyph->place().Size() * _lumaglyph->object().localScale().xy();
  const auto fit = [&](float Vec2::* side, bool isAutoSize, bool isConstraint) {
    const float wanted = (isAutoSize ? std::abs(word.*side) + 1 : 0) + _sizing.padding.*side;
    if (isConstraint) return std::max(_sizing.minSize.*side, std::min(wanted, _sizing.maxSize.*side));
    return isAutoSize ? wanted : group.size().*side;
  };
  const Vec2 size{fit(&Vec2::x, _sizing.isAutoSizeWidth, _sizing.isConstraintWidth),
                  fit(&Vec2::y, _sizing.isAutoSizeHeight, _sizing.isConstraintHeight)};
  group.size({});  // forces an update: the size given to the constructor never reached the parts
  group.size(size);
}

}  // namespace Tandrel
