#include "app-frame/juice/JuiceUIScreen.h"
#include "app-frame/screens/PlainScreen.h"
#include "app-frame/screens/ScreenHandler.h"
#include "engine/test/TestApp.h"
#include "engine/ui/Layout.h"

namespace Zelmor {

static const AssetOf<ScreenKey> start("Start"), map("Map"), help("Help"), sea("Sea"), nowhere("Nowhere");

TEMPLATE(helpScreen, ScreenOf<std::string>& screen) {
  screen.onUpdateData += {&screen, [&screen](std::string page) { screen.object().name("Help " + page); }};
}

static void ThreeScreens(Scene& scene) {
  const Ref<Canvas> canvas = scene.Add<Canvas>();
  const Ref<ScreenHandler> screens = canvas->Attach<ScreenHandler>();
  screens->screensLookup[start] = canvas->Named("Start").Add<PlainScreen>();
  screens->screensLookup[map] = canvas->Named("Map").Add<PlainScreen>();
  screens->screensLookup[help] = helpScreen;
  screens->screensLookup[sea] = canvas->Add<JuiceUIScreen>();
  screens->startingScreenKey = start;
}

class ScreenTest : public TestApp {
 protected:
  ScreenTest() {
    for (const auto& [key, screen] : screens->screensLookup) {
      const std::string name = key->name();
      screen->onShow() += [=, this] { heard += " +" + name; };
      screen->onHide() += [=, this] { heard += " -" + name; };
    }
  }

  Ref<PlainScreen> At(const Ref<ScreenKey>& key) { return As<PlainScreen>(screens->screensLookup.At(key)); }
  std::string Heard() { return std::exchange(heard, ""); }
  Event<> Hear(const char* text) {
    return [=, this] { heard += text; };
  }

  const Ref<ScreenHandler> screens = Play(ThreeScreens)->root().GetBelow<ScreenHandler>();
  std::string heard;
};

TEST_F(ScreenTest, ShowsOneAloneOrOnTopOfOthers) {
  EXPECT_EQ(screens->currentScreen(), At(start));
  const struct {
    std::function<void()> step;
    std::string expected, top;
  } steps[] = {
      {[&] { screens->AppendScreen(map, Hear(" shown")); }, " +Map shown", "Map"},
      {[&] { screens->AppendScreen(start, Hear(" never")); }, "", "Map"},
      {[&] { screens->ShowScreen(nowhere); }, "", "Map"},
      {[&] { screens->AppendScreen(help, std::string("1"), {}); }, " +Help", "Help 1"},
      {[&] { screens->HideScreen(map, Hear(" hidden")); }, " -Map hidden", "Help 1"},
      {[&] { screens->HideScreen(map, Hear(" never")); }, "", "Help 1"},
      {[&] { screens->AppendScreen(map); }, " +Map", "Map"},
      {[&] { screens->ShowScreen(help, std::string("2"), Hear(" never")); }, " -Map -Start", "Help 2"},
      {[&] { map->ShowScreen(Hear(" shown")); }, " -Help +Map shown", "Map"},
      {[&] { map->HideScreen(); }, " -Map", ""},
      {[&] { screens->HideCurrentScreen(Hear(" never")); }, "", ""},
  };
  for (const auto& [step, expected, top] : steps) {
    step();
    EXPECT_EQ(Heard(), expected);
    const Ref<IScreen> current = screens->currentScreen();
    EXPECT_EQ(current ? current->canvasGroup()->object().name() : "", top);
  }
}

TEST_F(ScreenTest, OnlyWhatIsFullyThereTakesFingers) {
  const Ref<PlainScreen> screen = At(map);
  const auto state = [&] {
    return std::string(screen->object().activeSelf() ? "active" : "") +
           (screen->canvasGroup()->interactable() ? " open" : "");
  };
  screen->isManualInvokeCompleteEvents = true;
  EXPECT_EQ(state(), "");
  screens->AppendScreen(map, Hear(" shown"));
  EXPECT_EQ(state(), "active");
  screen->InvokeShowComplete();
  screen->InvokeShowComplete();
  EXPECT_EQ(Heard(), " +Map shown");
  EXPECT_EQ(state(), "active open");
  screens->HideScreen(map);
  EXPECT_EQ(state(), "active");
  screen->InvokeHideComplete();
  EXPECT_EQ(state(), "");

  screens->AppendScreen(map);
  screens->SetActive(false);
  screen->InvokeShowComplete();  // the inactive handler misses this
  screens->SetActive(true);
  EXPECT_EQ(state(), "active open");
}

TEST_F(ScreenTest, AShowThatWasCutShortIsNotCompletedByTheNext) {
  At(map)->isManualInvokeCompleteEvents = true;
  screens->AppendScreen(map, Hear(" first"));
  screens->HideScreen(map);
  screens->AppendScreen(map, Hear(" second"));
  At(map)->InvokeShowComplete();
  EXPECT_EQ(Heard(), " +Map -Map +Map second");
}

TEST_F(ScreenTest, AScreenMayLeadStraightToAnother) {
  screens->ShowScreen(map, {&*screens, [&] { screens->ShowScreen(start); }});
  EXPECT_EQ(Heard(), " -Start +Map -Map +Start");
  EXPECT_EQ(screens->currentScreen(), At(start));
  screens->HideScreen(start, {&*screens, [&] { screens->ShowScreen(start); }});
  EXPECT_TRUE(At(start)->object().activeSelf());
}

TEST_F(ScreenTest, ADestroyedScreenIsNotWaitedFor) {
  At(map)->isManualInvokeCompleteEvents = true;
  screens->AppendScreen(map, Hear(" never"));
  At(map)->object().Destroy();
  app.Frame();
  EXPECT_EQ(screens->currentScreen(), At(start));
  screens->ShowScreen(map);
  screens->HideAllScreen();
  EXPECT_EQ(Heard(), " +Map -Start");
}

TEST_F(ScreenTest, AnythingMayLeaveWhileItMoves) {
  screens->AppendScreen(sea, Hear(" never"));
  Run(.1f);
  screens->screensLookup.At(sea)->canvasGroup()->object().Destroy();
  Run(1);
  screens->ShowScreen(map);
  EXPECT_EQ(Heard(), " +Sea -Start +Map");

  Play("Test");
  sea->ShowScreen(Hear(" never"));
  Run(.1f);
  Play("Test");
  Run(1);
  EXPECT_EQ(Heard(), "");
}

TEST_F(ScreenTest, AKeyFollowsTheSceneThatHasItsScreen) {
  app.scenes.LoadBeside("Test");
  app.Frame();
  const Ref<ScreenHandler> later = FindAll<ScreenHandler>().back();
  app.scenes.Unload(screens->scene());
  app.Frame();
  map->ShowScreen();
  EXPECT_EQ(later->currentScreen(), later->screensLookup.At(map));

  Play([](Scene&) {});
  map->ShowScreen();
}

}  // namespace Zelmor
