#include "app-frame/scenery/Scenery.h"
#include "app-frame/scenery/Signpost.h"
#include "app-frame/scenery/Ways.h"
#include "engine/core/Scene.h"
#include "library/storytime/StoryShelf.h"

namespace Tandrel::StoryTimeZone {

SCENE(StoryShelf) {
  Scenery::Planks(*scene.Add<Canvas>(Layer::Backdrop));
  auto screen = scene.Add<Screen>();
  auto shelf = screen->Attach<StoryShelf>();
  shelf->covers = screen->At(Centre, {0, 80}).Add<Row>(Theme::wideGap);
  shelf->puffin = screen->At(Bottom, {0, -190}).Add<Puffin>(410);
  shelf->arrows = screen->At(Centre, {0, -380}).Size(1920, 2).Add("Arrows");
  shelf->arrows->SetActive(false);
  for (const int side : {-1, 1}) {
    const auto arrow = AddSignpost(shelf->arrows->At(Centre, {side * 856.f, 0}), side);
    arrow->onClicked += {shelf, [=] { shelf->TurnPage(side); }};
  }
  auto notice = screen->At(Centre).Add<Column>(Theme::card);
  notice->Add<Engine::Image>("owl", 300);
  notice->Add<Label>("No stories here today. Look in again later!", Theme::heading);
  notice->SetActive(false);
  shelf->emptyNotice = notice->object();
  AddWayBack(scene, "Library");
}

}  // namespace Tandrel::StoryTimeZone
