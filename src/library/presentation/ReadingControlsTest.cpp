#include "library/presentation/ReadingControls.h"

#include "engine/test/Finger.h"
#include "engine/test/TestApp.h"
#include "engine/ui/Layout.h"
#include "library/presentation/PresentationPage.h"

namespace Tandrel::Library {

namespace {

class PageOfManySizes : public PresentationPage {
 public:
  int size = 2;

  void SetContent(LibraryBook::PageRef) override {}
  void IncreaseFontSize() override { Resize(1); }
  void DecreaseFontSize() override { Resize(-1); }

 private:
  void Show() override {}
  void Resize(int steps) {
    size += steps;
    onSetDecreaseFontSizeButtonInteractable(size > 1);
  }
};

}  // namespace

class ReadingControlsTest : public TestApp {};

TEST_F(ReadingControlsTest, TheButtonsForTheLettersSizeFollowTheCurrentPage) {
  const auto scene = Play([](Scene&) {});
  const auto screen = scene->Add<Screen>();
  const auto controller = screen->Attach<FontSizeController>();
  const auto larger = controller->increaseFontSizeButton = screen->At(Left).Add<Button>("Larger");
  const auto smaller = controller->decreaseFontSizeButton = screen->At(Right).Add<Button>("Smaller");
  const auto page = scene->Add<PageOfManySizes>();
  controller->Subscribe(*page);
  app.Frame();
  EXPECT_FALSE(larger->isActiveAndEnabled() || smaller->isActiveAndEnabled()) << "a page starts without them";

  page->onStartSetFontSizeButtonsEnabled(true);
  app.Frame();
  Finger::Tap(*larger);
  EXPECT_EQ(page->size, 3);
  Finger::Tap(*smaller);
  Finger::Tap(*smaller);
  EXPECT_EQ(page->size, 1);
  EXPECT_FALSE(smaller->interactable());
  controller->Unsubscribe();
  Finger::Tap(*larger);
  EXPECT_EQ(page->size, 1);
}

}  // namespace Tandrel::Library
