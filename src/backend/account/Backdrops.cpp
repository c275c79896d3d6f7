#include "backend/account/Backdrops.h"

#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/Sea.h"
#include "app-frame/scenery/Ship.h"

namespace Tandrel::Backdrops {

void Harbour(Scene& scene, float shipAt) {
  const auto canvas = scene.Add<Canvas>(Layer::Backdrop);
  Scenery::OpenSea(*canvas, -90);
  canvas->At(Centre, {-640, -12}).Add<Image>("harbour-town", 210);
  const auto ship =
      canvas->At(Centre, {shipAt, -110}).Add<Ship>(std::vector<std::string>{"s", "a", "t", "p"});
  ship->object().localScale(.44f);
  ship->Attach<Moving>(Moving::Way{.move = {0, 4}, .turn = .5f, .seconds = 4});
  ship->puffin->Rest();
  Scenery::Waves(*canvas, -300);
  Scenery::Waves(*canvas, -470, Scenery::nearer);
  canvas->Fill().Add<Panel>(Surface{.top = Theme::paper.Alpha(.16f), .bottom = white.Alpha(.3f)});
}

void Chart(Scene& scene) {
  scene.Add<Canvas>(Layer::Backdrop)->Fill().Add<Image>("sea-chart")->covers = true;
}

}  // namespace Tandrel::Backdrops
