#include <filesystem>
#include <thread>

#include "app-frame/mornel/RouteToAppStore.h"
#include "app-frame/web-pages/WebViewManager.h"
#include "engine/data/Text.h"
#include "engine/device/Settings.h"
#include "engine/test/Finger.h"
#include "engine/test/TestApp.h"
#include "engine/ui/Button.h"

namespace Zelmor {

class WebPagesTest : public TestApp {};

TEST_F(WebPagesTest, AddressesAreReadAnew) {
  const Ref<URLOpener> page = MakeAsset<URLOpener>("page");
  EXPECT_FALSE(page->isValidURL());
  page->urlString = "HTTPS://Example.org/Help";
  EXPECT_TRUE(page->isSecure());
  page->urlString = "http://example.org";
  EXPECT_TRUE(page->isValidURL());
  EXPECT_FALSE(page->isSecure());
  page->urlString = "mailto:help@example.org?subject=a b";
  EXPECT_EQ(page->uri().value().text(), "mailto:help@example.org?subject=a%20b");
  page->urlString = "help";
  EXPECT_FALSE(page->isValidURL());
}

TEST_F(WebPagesTest, OnePageIsOpenAtATime) {
  const Ref<WebViewManager> view =
      Play([](Scene& scene) { scene.Add<WebViewManager>(); })->root().GetBelow<WebViewManager>();
  std::string heard;
  view->onLoaded += [&] { heard += "+"; };
  view->onClosed += [&] { heard += "-"; };
  const Ref<URLOpener> page = MakeAsset<URLOpener>("page");
  view->Open(page);
  EXPECT_FALSE(view->isOpen());
  page->urlString = "https://example.org";
  view->Open(page);
  view->Open(page);
  app.Frame();
  Finger::Tap(*FindAll<Button>().front());
  EXPECT_FALSE(view->isOpen());
  EXPECT_EQ(heard, "+-");

  view->Open(page);
  view->SetActive(false);  // as a panel that closes under the page
  app.Frame();
  EXPECT_FALSE(FindAny<Button>());
}

TEST_F(WebPagesTest, TheSystemOpensPagesAndTheStore) {
  // Stands in for the program that opens addresses on a desktop.
  const std::string bin = folder.path + "/bin", program = bin + "/xdg-open", opened = folder.path + "/opened";
  std::filesystem::create_directory(bin);
  WriteFile(program,
            "#!/bin/sh\necho \"$1\" > '" + opened + ".new' && mv '" + opened + ".new' '" + opened + "'");
  std::filesystem::permissions(program, std::filesystem::perms::owner_all);
  const std::string path = getenv("PATH");
  setenv("PATH", (bin + ":" + path).c_str(), 1);
  const auto next = [&] {
    for (int tries = 0; tries < 500 && !FileExists(opened); ++tries)
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
    const std::string address(FileExists(opened) ? Trim(ReadFile(opened)) : "nothing");
    std::filesystem::remove(opened);
    return address;
  };

  const Ref<URLOpener> page = MakeAsset<URLOpener>("page");
  page->urlString = "https://example.org/help?a=b c";
  page->Open();
  EXPECT_EQ(next(), "https://example.org/help?a=b%20c");
  const Ref<WebViewManager> view =
      Play([](Scene& scene) { scene.Add<WebViewManager>(); })->root().GetBelow<WebViewManager>();
  view->Open(page);
  app.Frame();
  Finger::Tap(*FindAll<Button>().back());
  EXPECT_EQ(next(), "https://example.org/help?a=b%20c");
  EXPECT_FALSE(view->isOpen());

  Settings::Set("app-store-address", "https://store.example.org/tandrel");
  for (const auto& [platform, store] : {std::pair{"Android", "market://details?id=app.tandrel"},
                                        {"IOS", "https://store.example.org/tandrel"}}) {
    Settings::Set("platform", platform);
    Mornel::RouteToAppStore();
    EXPECT_EQ(next(), store);
  }
  setenv("PATH", path.c_str(), 1);
}

}  // namespace Zelmor
