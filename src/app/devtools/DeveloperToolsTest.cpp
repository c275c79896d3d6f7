#include "app/devtools/DeveloperTools.h"

#include "app/devtools/LessonLauncher.h"
#include "app/devtools/PrototypePortal.h"
#include "backend/devtools/DeveloperModeConfig.h"
#include "backend/test/ScreensTest.h"
#include "engine/device/Settings.h"
#include "engine/test/TestServer.h"
#include "engine/ui/Toggle.h"
#include "lessons/zones/FunZoneSelectionUI.h"
#include "minigame/models/MinigameAdaptiveness.h"
#include "minigame/models/MinigameComplexity.h"
#include "minigame/models/MinigameSession.h"
#include "minigame/models/MinigameTimerWithGracePeriod.h"
#include "progress/LearnerProgress.h"
#include "progress/LessonPosition.h"
#include "progress/LibraryVariables.h"
#include "progress/SessionData.h"

namespace Tandrel {
namespace {

class DeveloperMode : public ScreensTest {
 protected:
  DeveloperMode() { backEnd.Choose(backEnd.SignInFamily({"Amira"}).learners[0]); }

  void Use(const std::string& tool) {
    Tap("Developer tools");
    Tap(tool);
    Wait(3);
  }
};

TEST_F(DeveloperMode, EveryFifthTapOnTheVersionSwitchesIt) {
  Open("Account");
  for (int taps = 1; taps <= 15; ++taps) {
    Tap("Version");
    const bool isOn = taps / 5 % 2;
    EXPECT_EQ(Shows("Developer mode is on"), isOn) << taps;
    EXPECT_EQ(FindAny<DeveloperTools>() && FindAny<DeveloperTools>()->isActiveAndEnabled(), isOn) << taps;
  }
  EXPECT_EQ(FindAll<DeveloperTools>().size(), 1u);
}

TEST_F(DeveloperMode, ItsSwitchesHoldForAGameFromThePortal) {
  DeveloperModeConfig::ToggleDeveloperMode();
  ModalWindows::prototypes->items = {AssetOf<SceneLoader>("WordSnap"), nullptr};
  Open("ShipDashboard");
  for (const char* look : {"Developer tools", "Skip onboarding", "Unlock complexities", "Prototypes", "Hide",
                           "Developer tools", "Prototypes"})
    Tap(look);
  EXPECT_EQ(
      FindAny<ModalWindows::PrototypePortalModalWindow>()->GetBelow<Grid>()->GetAllBelow<Button>().size(),
      1u);
  Tap("WordSnap");
  EXPECT_FALSE(FindAny<MinigameInfo>()->hasOnBoarding);
  EXPECT_TRUE(FindAny<MinigameComplexity>()->hasUnlockedCrazy());
  Use("Next game flow");
  Use("Next game flow");
  EXPECT_FALSE(FindAny<MinigameSession>()) << "nothing is reported of such a game";
}

TEST_F(DeveloperMode, ItsToolsOverrideTheLibraryAndFetchTheConfiguration) {
  DeveloperModeConfig::ToggleDeveloperMode();
  TestServer server;
  server.Serve("/production.json", {R"({"lesson_cooldown_minutes": 45})"});
  Settings::Set("remote-config-address", server.Address(""));
  Open("ShipDashboard");
  for (const char* look :
       {"Developer tools", "Override book selection", "Override progress number", "Fetch remote config"})
    Tap(look);
  EXPECT_TRUE(LibraryVariables::shouldOverrideBookSelection->value());
  EXPECT_TRUE(LibraryVariables::shouldOverrideProgressNumber->value());
  EXPECT_TRUE(Shows("45"));

  DeveloperModeConfig::ToggleDeveloperMode();
  EXPECT_FALSE(LibraryVariables::shouldOverrideBookSelection->value());
  EXPECT_FALSE(LibraryVariables::shouldOverrideProgressNumber->value());
  for (const Ref<Toggle>& toggle : FindAll<Toggle>()) EXPECT_FALSE(toggle->isOn());
}

TEST_F(DeveloperMode, ItsToolsSetTheAdaptivenessAndTheClockOfAGame) {
  DeveloperModeConfig::ToggleDeveloperMode();
  Open("WordSnap");
  FindAny<DeveloperTools>()->isSkipOnBoarding(true);
  Use("Next game flow");
  Tap("pause");
  Use("0.5");
  Use("Five seconds left");
  EXPECT_EQ(FindAny<MinigameAdaptiveness>()->adaptiveness(), .5f);
  EXPECT_EQ(FindAny<MinigameTimerWithGracePeriod>()->timeSeconds(), 5);
}

TEST_F(DeveloperMode, AGameOfTheFairOutlastsAReloadAndATutorialThatIsForcedTooEarly) {
  DeveloperModeConfig::ToggleDeveloperMode();
  TandrelBackend::learnerProgressLoader->complexityUnlockMode =
      TandrelBackend::ComplexityUnlockMode::NoLessonProgressRequirement;  // the game waits for a level
  Open("FunZone");
  const auto fair = FindAny<FunZone::FunZoneSelectionUI>();
  fair->onButtonClicked(GameInfo{.scene = "Pinball"});
  Wait(1);
  Use("Reload scene");
  EXPECT_FALSE(fair->isActiveAndEnabled());
  Use("Force onboarding");
  Wait(2);
  Tap("back");
  EXPECT_TRUE(fair->isActiveAndEnabled());
}

TEST_F(DeveloperMode, TheProgressCheckerCanBeSkippedThroughFromTheShipAndBack) {
  DeveloperModeConfig::ToggleDeveloperMode();
  Open("ShipDashboard");
  Tap("Progress");
  Wait(3);
  for (const char* next :
       {"AlphabetAwareness", "PhonemicAwareness", "WordReading", "NonsenseWordReading", "ProgressSheet"}) {
    Use("Skip progress section");
    EXPECT_EQ(scene(), next);
  }
  EXPECT_TRUE(Shows("Left out"));
  Use("Skip progress section");
  EXPECT_EQ(scene(), "ShipDashboard");
}

TEST_F(DeveloperMode, ATutorialThatIsPassedOverStaysNewToTheChild) {
  DeveloperModeConfig::ToggleDeveloperMode();
  const auto isKnown = [] {
    return lessonSessionData->loadedSession().minigameSessionDirectory.Has("WordSnap");
  };
  for (const char* tool : {"Skip lesson step", "Next game flow"}) {
    Open("WordSnap");
    Use("Force onboarding");
    Use(tool);
    EXPECT_FALSE(isKnown()) << tool;
  }
  FindAny<MinigameFlow>()->gameStart->Set();
  Wait();
  FindAny<MinigameFlow>()->exit->Set();
  Wait();
  EXPECT_TRUE(isKnown()) << "the game after the tutorial counts";
}

TEST_F(DeveloperMode, ALessonThatIsTriedOutLeavesNoTraceInTheProgress) {
  DeveloperModeConfig::ToggleDeveloperMode();
  const auto progress = [] { return lessonSessionData->loadedSession().ToJSON(); };
  Open("LessonPlayTest");
  const JSONNode before = progress();
  const auto launcher = FindAny<LessonGameScenePlayTest>();
  launcher->Prewarm(launcher->configs.front().scene);
  Wait(3);
  for (const bool isTriedOut : {true, false}) {
    for (int stories = 0; stories < 9 && !FindAny<MinigameInfo>(); ++stories) Use("Skip lesson step");
    EXPECT_EQ(FindAny<MinigameComplexity>()->hasUnlockedCrazy(), isTriedOut);
    Use("Finish lesson");
    EXPECT_EQ(progress() == before, isTriedOut);
    Tap("Next");
    Use("Next lesson flow");
  }
}

TEST_F(DeveloperMode, ALessonCanBeSkippedThroughAndItsStepReloaded) {
  DeveloperModeConfig::ToggleDeveloperMode();
  Open("Lessons");
  Wait(3);
  Use("Next lesson flow");
  Use("Skip lesson step");
  EXPECT_EQ(LessonPosition::stepIndex->value(), 1);

  const Ref<Scene> before = app.scenes.active();
  const std::string name = before->name();
  Use("Reload scene");
  EXPECT_FALSE(before);
  EXPECT_EQ(scene(), name);
  EXPECT_EQ(LessonPosition::stepIndex->value(), 1);

  Use("Finish lesson");
  EXPECT_FALSE(LessonPosition::isLessonRunning->value());
  EXPECT_EQ(app.scenes.loaded().size(), 1u);
}

}  // namespace
}  // namespace Tandrel
