#include "app-frame/scenery/Porthole.h"

namespace Tandrel {

RoundWindow::RoundWindow(float size, Color sky) : Panel(Theme::brass) {
  const RectTransform& own = std::as_const(*this).rect();
  if (own.anchorMin == own.anchorMax) rect().size = {size, size};  // a stretched one takes its parent's size
  const Ref<Panel> glass = Fill(size * .08f).Add<Panel>(Theme::glass);
  glass->surface.bottom = sky;
  _view = glass->Fill(5).Add("View");
  _view->Attach<Mask>(999);
}

Porthole::Porthole(std::string name, const std::string& picture, float size, Color sky) {
  Attach<Column>(-size * .08f);
  window = Add<RoundWindow>(size, sky);
  window->At(Centre).Add<Image>(picture, size * .54f);
  label = Add<Row>(Theme::plate)->Add<Label>(std::move(name), Theme::heading);
}

}  // namespace Tandrel
