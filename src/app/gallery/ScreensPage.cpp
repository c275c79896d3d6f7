#include "app-frame/juice/JuiceFlows.h"
#include "app-frame/juice/JuiceUIScreen.h"
#include "app-frame/screens/ScreenHandler.h"
#include "app/gallery/Gallery.h"
#include "engine/ui/Button.h"

namespace Tandrel {

static const AssetOf<ScreenKey> island("Island"), whale("Whale"), volcano("Volcano");

/// A ScreenHandler with three screens. Its buttons also work while a screen is still moving.
GALLERY_PAGE(Screens, "framed-picture") {
  const Ref<Column> alone = page.Card("Alone"), onTop = page.Card("On top");
  const Ref<ScreenHandler> screens = page.cards->Size(620, 620).Add<ScreenHandler>();
  const struct {
    const char* picture;
    Ref<ScreenKey> key;
    Vec2 place;
  } views[] = {
      {"desert-island", island, {-80, 80}}, {"spouting-whale", whale, {}}, {"volcano", volcano, {80, -80}}};
  for (const auto& [picture, key, place] : views) {
    const Ref<JuiceUIScreen> screen = screens->At(Centre, place).Size(440, 440).Add<JuiceUIScreen>();
    screen->Attach<Panel>(Theme::card);
    screen->At(Centre).Add<Image>(picture, 300);
    screen->show.flows = {PopIn()};
    screen->hide.flows = {PopOut()};
    screens->screensLookup[key] = screen;
    alone->Add<Button>(key->name(), Theme::secondary)->onClicked += [=] { key->ShowScreen(); };
    onTop->Add<Button>(key->name(), Theme::secondary)->onClicked +=
        {screens, [=] { screens->AppendScreen(key); }};
  }
  screens->startingScreenKey = island;
  alone->Add<Button>("None", Theme::quiet)->onClicked += {screens, &ScreenHandler::HideAllScreen};
  onTop->Add<Button>("Take off", Theme::quiet)->onClicked += {screens, [=] { screens->HideCurrentScreen(); }};
}

}  // namespace Tandrel
