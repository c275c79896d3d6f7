#include "app/gallery/Playground.h"

#include "engine/ui/Theme.h"

namespace Tandrel {

Ref<Playground> Playground::Lay(GalleryPage& page, const std::string& picture, const std::string& hint) {
  const Ref<Playground> ground = page.Add<Canvas>(Layer::Backdrop, 1)->Fill().Add<Playground>(picture);
  ground->covers = true;
  ground->hint = page.screen->At(Top).Add<Row>(Theme::plate)->Add<Label>(hint, Theme::heading);
  ground->controls = page.screen->At(Bottom).Add<Row>(Theme::plate);
  return ground;
}

}  // namespace Tandrel
