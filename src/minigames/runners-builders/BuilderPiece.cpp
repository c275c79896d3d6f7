#include "minigames/runners-builders/BuilderPiece.h"

#include "app-frame/scenery/Moving.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"

namespace Tandrel {

void BuilderPiece::alpha(float value) {
  if (std::exchange(_alpha, value) == value) return;
  for (const Ref<Visual>& background : backgrounds) background->color.a = value;
  alphaEvent(value);
}

void BuilderPiece::SetRectValues(Vec2 contentSize) {
  const Vec2 padded =
      Vec2{std::max(contentSize.x, minimumRectSize.x), std::max(contentSize.y, minimumRectSize.y)} +
      rectSizePadding;
  object().bounds = Rect::Around({}, padded);
  for (const Ref<Visual>& background : backgrounds) background->size(padded);
}

void BuilderPiece::isGlowing(bool value) {
  if (value == isGlowing()) return;
  if (!value) return std::exchange(_glow, {})->object().Destroy();
  const Surface gold{
      .top = Theme::lamplight, .bottom = Theme::sun, .radius = 34, .shadow = Theme::sun, .shadowBlur = 50};
  _glow = Size(size().x + .16f, size().y + .16f).Add<Panel>(gold);
  _glow->order = -1;
  _glow->Attach<Moving>(Moving::Way{.swell = .07f, .seconds = .45f});
}

}  // namespace Tandrel
