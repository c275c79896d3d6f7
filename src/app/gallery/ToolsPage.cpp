#include "app-frame/console/ScreenConsole.h"
#include "app-frame/web-pages/WebViewManager.h"
#include "app/gallery/Gallery.h"
#include "engine/core/App.h"
#include "engine/ui/Button.h"

namespace Tandrel {

static const AssetOf<URLOpener> help("Gallery help",
                                     [](URLOpener& help) { help.urlString = "https://example.org/help"; });

GALLERY_PAGE(Tools, "toolbox") {
  const Ref<Column> log = page.Card("The log");
  log->Add<Button>("Console")->onClicked += [] {
    if (const Ref<ScreenConsole> console = FindAny<ScreenConsole>()) {
      console->object().Destroy();
    } else {
      ScreenConsole::Create();
    }
  };
  log->Add<Button>("Say something", Theme::secondary)->onClicked +=
      [] { Log::Info("All is well on board."); };
  log->Add<Button>("Warn", Theme::secondary)->onClicked += [] { Log::Warning("The wind is getting up."); };
  log->Add<Button>("Fail", Theme::secondary)->onClicked += [] { Log::Error("The anchor is lost."); };

  const Ref<Column> web = page.Card("The web");
  const Ref<WebViewManager> view = web->Attach<WebViewManager>();
  web->Add<Button>("Help")->onClicked += {view, [=] { view->Open(help); }};
}

}  // namespace Tandrel
