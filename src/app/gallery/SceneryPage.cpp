#include "app-frame/scenery/Scenery.h"
#include "app/gallery/Gallery.h"
#include "engine/ui/Toggle.h"

namespace Tandrel {

GALLERY_PAGE(Scenery, "sunrise-over-mountains") {
  const Ref<Row> places = page.screen->At(Bottom).Add<Row>();
  places->Attach<ToggleGroup>();
  const auto add = [&](const char* name, void (*paint)(Component&)) {
    const Ref<Canvas> canvas = page.Add<Canvas>(Layer::Backdrop, 1);
    paint(*canvas);
    canvas->enabled(false);
    places->Add<Tab>(name)->onValueChanged += {canvas, [=](bool isOn) { canvas->enabled(isOn); }};
  };
  add("Harbour", &Scenery::Harbour);
  add("Meadow", [](Component& canvas) { Scenery::Meadow(canvas, 130); });
  add("Cabin", &Scenery::Cabin);
  places->GetBelow<Toggle>()->isOn(true);
}

}  // namespace Tandrel
