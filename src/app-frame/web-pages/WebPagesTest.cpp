#include "app-frame/web-pages/WebViewManager.h"
#include "engine/input/Pointers.h"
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
  Pointers::Tap(*FindAll<Button>().front());
  EXPECT_FALSE(view->isOpen());
  EXPECT_EQ(heard, "+-");

  view->Open(page);
  view->SetActive(false);  // as a panel that closes under the page
  app.Frame();
  EXPECT_FALSE(FindAny<Button>());
}

}  // namespace Zelmor
