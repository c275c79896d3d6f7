#include "app/scenery/Porthole.h"

namespace Tandrel {

Porthole::Porthole(std::string name, const std::string& picture, float size, Color sky) {
  Attach<Column>(-size * .08f);
  rim = Size(size, size).Add<Panel>(Theme::brass);
  const Ref<Panel> glass = rim->Fill(size * .08f).Add<Panel>(Theme::glass);
  glass->surface.bottom = sky;
  view = glass->Fill(5).Add("View");
  view->Attach<Mask>(999);
  view->At(Centre).Add<Image>(picture, size * .54f);
  label = Add<Row>(Theme::plate)->Add<Label>(std::move(name), Theme::heading);
}

}  // namespace Tandrel
