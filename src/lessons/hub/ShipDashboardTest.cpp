#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/scenery/GrownUpsButton.h"
#include "app-frame/scenery/Ship.h"
#include "app-frame/windows/InfoModalWindow.h"
#include "backend/devtools/DeveloperModeConfig.h"
#include "engine/core/Time.h"
#include "engine/test/Finger.h"
#include "lessons/hub/ShipDashboardProfile.h"
#include "minigame/test/MinigameTest.h"
#include "progress/CurriculumSources.h"
#include "progress/LearnerCurriculum.h"
#include "progress/SessionData.h"

namespace Tandrel::ShipDashboard {

using enum ItemAvailability;

class ShipDashboardTest : public MinigameTest {
 protected:
  void Board(LessonStamp last) {
    Await(demoSessionDataLoader->LoadAsync());
    lessonSessionData->ReportLessonStepCompletion({last, DateTime::Now()});
    Play("ShipDashboard");
    Run(.1f);
  }
  std::string After(const std::string& button) {
    Press(button);
    Run(1);
    return app.scenes.active()->name();
  }
  bool IsLibraryGreyOnTheJourney() {
    Play("Lessons");
    EXPECT_TRUE(RunUntil([] { return bool(FindAny<Ship>()); }, 5));
    return FindAny<Ship>()->library->GetBelow<GreyscaleGroup>()->amount > 0;
  }
  static bool Shows(const char* zone) { return FindAny<Ship>()->object().Find(zone)->activeSelf(); }
};

TEST_F(ShipDashboardTest, TheHeaviestProfileGivesAllButWhatIsOverridden) {
  const auto profile = [](const char* name, int priority, ShipDashboardProfile::Availability library) {
    ShipDashboardProfile made;
    made.name = name;
    made.priority = priority;
    made.libraryAvailability = library;
    return made;
  };
  const struct {
    ShipDashboardProfile first, second;
    ItemAvailability merged;
  } cases[] = {{profile("a", 1, Available), profile("b", 2, ProgressLocked), ProgressLocked},
               {profile("a", -2, Available), profile("b", 0, ProgressLocked), Available},
               {profile("a", 9, Available), profile("b", 1, {ProgressLocked, 0}), ProgressLocked},
               {profile("a", 5, {Available, 1}), profile("b", 5, {ProgressLocked, 9}), Available}};
  for (const auto& [first, second, expected] : cases) {
    const auto merged = Profiles::Profile::Create(std::vector{first, second});
    EXPECT_EQ(merged.libraryAvailability.value, expected);
    EXPECT_FALSE(merged.libraryAvailability.priority);
    EXPECT_EQ(merged.name, "a | b");
  }
  EXPECT_THROW(Profiles::Profile::Create(std::vector<ShipDashboardProfile>()), InvalidOperationError);
}

TEST_F(ShipDashboardTest, TheLibraryOpensWithTheSecondLevelAndSaysWhyNotBefore) {
  Board({0, 3, 0});
  EXPECT_EQ(After("Library"), "ShipDashboard");
  EXPECT_EQ(FindAny<InfoModalWindow>()->body->text(),
            "You must do your lessons first before being able to access the library!");
  EXPECT_TRUE(FindVoice("ship.library-locked.1")->isPlaying());
  After("OK");
  EXPECT_FALSE(FindVoice("ship.library-locked.1")->isPlaying());
  After("Library");
  EXPECT_FALSE(RunUntil([] { return IsSaid("ship.wheel.1"); })) << "The window covers the wheel";
  After("OK");
  EXPECT_TRUE(RunUntil([] { return IsSaid("ship.wheel.1"); }));
  EXPECT_TRUE(IsLibraryGreyOnTheJourney());

  Board({1, 0, 0});
  EXPECT_EQ(After("Library"), "Library");
  EXPECT_FALSE(IsLibraryGreyOnTheJourney());
}

TEST_F(ShipDashboardTest, TheCaptainSendsNobodyToAShipThatRests) {
  Await(curriculumContent->LoadAsync());
  const int steps = curriculumContent->curriculum()->GetStepCountForLesson(0, 3);
  Board({0, 3, steps - 1});
  EXPECT_TRUE(RunUntil([] { return IsSaid("ship.wheel.1"); }));
  Board({0, 3, steps});
  EXPECT_TRUE(RunUntil([] { return IsSaid("ship.rest.1"); }));
  EXPECT_FALSE(RunUntil([] { return IsSaid("ship.wheel.1"); }));
  WallClock::Set((DateTime::Now() + std::chrono::hours(13)).ticks());
  Play("ShipDashboard");
  EXPECT_TRUE(RunUntil([] { return IsSaid("ship.wheel.1"); }));
}

TEST_F(ShipDashboardTest, AChildWhoseCurriculumThisVersionLacksStillHasTheShip) {
  Board({1, 0, 0});
  learnerCurriculum->SetValues("of-next-year", 1);
  Play("ShipDashboard");
  Run(.5f);
  EXPECT_EQ(After("Friends"), "FriendZone");
}

TEST_F(ShipDashboardTest, DevelopersGetEveryZoneThatThereIs) {
  Board({0, 0, 0});
  EXPECT_FALSE(Shows("Fun games"));
  EXPECT_EQ(After("Friends"), "FriendZone");

  DeveloperModeConfig::Instance().isDeveloperModeEnabled = true;
  Board({0, 0, 0});
  EXPECT_TRUE(Shows("Progress"));
  EXPECT_EQ(After("Fun games"), "FunZone");
  Board({0, 0, 0});
  EXPECT_EQ(After("Library"), "Library");
}

TEST_F(ShipDashboardTest, OnlyAFingerThatStaysLeadsToTheGrownUpsScreens) {
  Board({0, 0, 0});
  const auto button = FindAny<GrownUpsButton>();
  int times = 0;
  button->onHeld = [&] { ++times; };
  Finger finger;
  for (int tap = 0; tap < 4; ++tap) {
    finger.Press(*button);
    Run(1);
    finger.Release();
  }
  finger.Press(*button);
  finger.MoveTo({0, 0});
  Run(4);
  finger.Release();
  EXPECT_EQ(times, 0);
  finger.Press(*button);
  Run(3.2f);
  EXPECT_EQ(times, 1);
}

}  // namespace Tandrel::ShipDashboard
