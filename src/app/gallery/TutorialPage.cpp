#include "app-frame/scenery/Moving.h"
#include "app/gallery/Gallery.h"
#include "engine/drawing/Sprite.h"
#include "engine/ui/Button.h"
#include "minigame/ui/actors/MinigameGuide.h"
#include "minigame/ui/input/DiskUI.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigame/ui/tutorial/MinigameSpotlightUI.h"
#include "minigame/ui/tutorial/TutorialPointerController.h"
#include "minigame/ui/tutorial/TutorialSpotlightController.h"

using namespace Tandrel;

GALLERY_PAGE(Tutorial, "flashlight") {
  page.Attach<MinigameBehaviour>();
  const auto bee = page.At(Vec3{-3, 1}).Add<Sprite>("honeybee", 1.6f);
  bee->Attach<Moving>(Moving::Way{.move = {3, .4f}, .turn = 12, .seconds = 3});
  const auto carrot = page.At(Vec3{-5, -2.2f}).Add<Sprite>("carrot", 1.7f);
  const auto rabbit = page.At(Vec3{1.6f, -.6f}).Add<Sprite>("rabbit", 2.2f);
  const auto disk = page.screen->At(BottomRight).Add<DiskUI>("slap");

  const auto hands = page.Add<MinigameHandUI>();
  const auto spotlights = page.Add<MinigameSpotlightUI>();
  const auto guide = page.Add<MinigameGuide>();
  const auto pointers = page.screen->At(Centre).Add<TutorialPointerController>();
  pointers->pointingOffset = {40, -90};
  const auto openings = page.Add<Canvas>(Layer::Field, 100)->Fill().Add<TutorialSpotlightController>();
  openings->SetActive(false);

  const auto bar = page.screen->At(Top).Add<Row>();
  const auto offer = [&](const char* name, std::function<void()> show) {
    bar->Add<Button>(name, Theme::otherCompact)->onClicked += {bar, [=] {
                                                                 hands->StopAll();
                                                                 spotlights->Hide();
                                                                 guide->StopDrag();
                                                                 pointers->Stop();
                                                                 openings->SetActive(false);
                                                                 if (!hands->isShown()) hands->Show();
                                                                 show();
                                                               }};
  };
  offer("Tap", [=] {
    spotlights->Show();
    spotlights->Point(0, rabbit);
    spotlights->StartFollow(1, bee);
    spotlights->Point(2, disk);
    hands->hand().StartPoint(disk);
  });
  offer("Follow", [=] { hands->hand().StartFollow(bee); });
  offer("Drag", [=] { hands->hand().StartMove(carrot, rabbit, 3, 1.5f); });
  offer("Trace", [=] { guide->StartDrag({{-5, -2}, {-3, 2}, {-1, -2}, {1, 2}, {3, -2}}, 4.f); });
  offer("Bob", [=] { pointers->Point({carrot, rabbit}, true); });
  offer("Open", [=] {
    openings->SetActive(true);
    openings->ShowAll({carrot, rabbit}, {340, 340});
    openings->After(2, [=] { openings->Hide({openings, [=] { openings->SetActive(false); }}); });
  });
}
