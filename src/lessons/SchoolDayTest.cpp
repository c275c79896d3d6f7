#include <filesystem>

#include "app-frame/scenery/Ship.h"
#include "backend/account/AccountOpener.h"
#include "backend/account/calls/ProgressSaver.h"
#include "backend/test/BackEndTest.h"
#include "engine/core/BootClock.h"
#include "engine/core/Time.h"
#include "engine/device/ContentTable.h"
#include "engine/device/Files.h"
#include "engine/device/Settings.h"
#include "engine/ui/CanvasGroup.h"
#include "lessons/flow/LessonAssessor.h"
#include "lessons/flow/LessonFlow.h"
#include "lessons/flow/screens/JourneyScreens.h"
#include "lessons/flow/screens/LoadingScreens.h"
#include "lessons/narrative/NarrativeHUD.h"
#include "lessons/zones/FriendZoneUI.h"
#include "minigame/test/MinigameTest.h"
#include "progress/LearnerCurriculum.h"
#include "progress/SessionData.h"

namespace Tandrel::Lessons {

/// The app's own ship, stories and games, with a real server behind them.
class SchoolDayTest : public MinigameTest {
 protected:
  SchoolDayTest() {
    std::filesystem::create_directory(folder.path + "/lessons");
    WriteFile(folder.path + "/lessons/addresses.json", R"({"curriculum.day-1.en-GB": "day.json"})");
    WriteFile(folder.path + "/lessons/day.json", R"({"levels": [
      {"type": "Scripted", "required_lessons_end_index": 1,
       "level_complete_condition": {"secondary_condition": {"type": "FastCorrectReadingPercentage", "percentage": 80}},
       "lessons": [
        {"lesson_sequence": [
          {"lesson_step_type": "Narrative", "contents": [{"audio_key": "ship.hello.1"}, {"audio_key": "ship.hello.2"}]},
          {"lesson_step_type": "Narrative", "selection": {"narrative_selection_type": "LetterIntro", "letter_key": "S"},
           "contents": [{"audio_key": "phonemes.s.1", "variant": {"type": "Applause"}}]},
          {"lesson_step_type": "Minigame", "minigame_selection": "LetterFingerDance",
           "literacy_content": {"literacy_content": "Letters", "letter_set": ["S", "A"]}},
          {"lesson_step_type": "Narrative", "selection": {"narrative_selection_type": "Lumaglyph", "lumaglyph": "sh-sh"},
           "contents": [{"audio_key": "phonemes.sh.1"}]},
          {"lesson_step_type": "NonLiteracyMinigame", "non_literacy_minigame_selection": "PictureSnap"}]},
        {"lesson_sequence": [{"lesson_step_type": "Narrative"}]}]}]})");
    Launch();
  }

  void Launch() {
    Settings::Set("device-id", "tablet");
    AccountVariables::Remember();
    ContentTable::Current().Read(folder.path);
    curriculumConfig->givenTrack = "day";
    backEnd.SignIn(family);
  }
  void KillAndLaunch() {
    std::destroy_at(&app);
    std::construct_at(&app);
    DataFolder::Set(folder.path);
    Settings::Set("backend-address", backEnd.server->address());
    ProgressSaver::Start();
    Launch();
  }

  void Board(int child) {
    backEnd.Choose(family.learners[child]);
    Play("ShipDashboard");
    Run(.1f);
  }
  static std::string Pennants() {
    std::string letters;
    for (const auto& label : FindAny<Ship>()->GetAllBelow<Label>()) letters += label->text() + " ";
    return letters;
  }
  std::string StoredPlace(int child) {
    backEnd.Settle();
    return backEnd.Stored(family, family.learners[child])["learning_data"]["last_completed_lesson_activity"]
        .text();
  }

  template <class Screen>
  static bool IsReady() {
    const auto screen = FindAny<Screen>();
    return screen && screen->isActiveAndEnabled() && screen->canvasGroup()->interactable();
  }
  template <class Screen>
  void PressOn(const std::string& button) {
    ASSERT_TRUE(RunUntil(IsReady<Screen>)) << button;
    Run(1);
    Press(button);
  }
  void SetSail() {
    Press("Lessons");
    PressOn<LessonStartScreen>("Start");
  }
  bool Comes(const std::string& scene) {
    return RunUntil([&] { return app.scenes.active() && app.scenes.active()->name() == scene; }, 10);
  }
  void Hear(const std::string& scene, int lines = 1) {
    ASSERT_TRUE(Comes(scene));
    for (int line = 0; line < lines; ++line) PressOn<NarrativeHUD>("Next");
  }
  void Begin(const std::string& scene) {
    ASSERT_TRUE(Comes(scene));
    Enter();
    PlayWildly(10, 1);
  }

  TestBackEnd backEnd;
  const Family family = backEnd.Register({"Amira", "Ben"});
};

TEST_F(SchoolDayTest, BothTapsToTheFirstStepAreAnsweredWithinASecond) {
  Board(0);
  const double start = Time::unscaledNow();
  Press("Lessons");
  ASSERT_TRUE(RunUntil(IsReady<LessonStartScreen>));
  Press("Start");
  ASSERT_TRUE(RunUntil([] { return FindAny<LessonFlow>()->lessonStart->isCurrent(); }));
  backEnd.Settle();  // the server answers at once, whatever the speed of this machine
  ASSERT_TRUE(Comes("NarrativeDefault"));
  ASSERT_TRUE(RunUntil([] { return !FindAny<StoryLoadingScreen>()->Get<CanvasGroup>()->blocksRaycasts; }));
  EXPECT_LT(Time::unscaledNow() - start, 1);
}

TEST_F(SchoolDayTest, TwoChildrenKeepTheirPlacesWhateverComesBetween) {
  Board(0);
  SetSail();
  Hear("NarrativeDefault", 2);
  Hear("NarrativeLetterIntro");
  Begin("LetterFingerDance");
  game->flow->quit->Set();
  ASSERT_TRUE(Comes("ShipDashboard"));
  Run(.1f);
  EXPECT_EQ(Pennants(), "s ");

  SetSail();
  Begin("LetterFingerDance");
  Finish();
  ASSERT_TRUE(Comes("NarrativeLumaglyph"));
  // The app is killed before the server has answered.
  KillAndLaunch();

  Board(1);
  EXPECT_EQ(Pennants(), "");
  SetSail();
  Hear("NarrativeDefault", 2);
  PressOn<NarrativeHUD>("Back");
  ASSERT_TRUE(Comes("ShipDashboard"));

  Board(0);
  SetSail();
  Hear("NarrativeLumaglyph");
  Begin("PictureSnap");
  Finish();
  PressOn<LessonFeedbackScreen>("Next");
  PressOn<LessonCooldownScreen>("Friends");
  ASSERT_TRUE(Comes("FriendZone"));
  EXPECT_TRUE(FindAny<FriendZones::GameListUI>());
  Press("Back");
  Run(.1f);
  EXPECT_EQ(Pennants(), "s sh ");
  EXPECT_EQ(StoredPlace(0), "0-0-5");
  EXPECT_EQ(StoredPlace(1), "0-0-0");
}

TEST_F(SchoolDayTest, TheRestingShipLeadsToTheFriendsOnlyWhileTheyPlay) {
  const DateTime evening(2024, 5, 1, 20);
  WallClock::Set(evening.ticks());
  Board(0);
  lessonSessionData->ReportLessonStepCompletion({{0, 0, 5}, evening});
  lessonSessionData->session->currentLessonStartTimeStamp = evening;
  for (const auto& [hours, areAwake] : {std::pair(1, true), {10, false}}) {
    WallClock::Set((evening + std::chrono::hours(hours)).ticks());
    Play("Lessons");
    PressOn<LessonCooldownScreen>("Friends");
    Run(.2f);
    EXPECT_EQ(app.scenes.active()->name(), areAwake ? "FriendZone" : "Lessons");
  }
}

TEST_F(SchoolDayTest, ADeviceThatHasSleptLongAsksWhoIsPlaying) {
  double clock = 100;
  BootClock::Set(clock);
  app.scenes.persistent().Add<AccountGuard>();
  Board(0);
  SetSail();
  Hear("NarrativeDefault", 2);
  Hear("NarrativeLetterIntro");
  Begin("LetterFingerDance");
  // After a flat battery, the date is put right in mid-game.
  WallClock::Set((DateTime::Now() + std::chrono::hours(7 * 24)).ticks());
  for (const auto& [sleep, scene] :
       {std::pair(20 * 60, "LetterFingerDance"), {7 * 24 * 3600, "WhoIsPlaying"}}) {
    app.TellPause(true);
    BootClock::Set(clock += sleep);
    app.TellPause(false);
    Run(1);
    EXPECT_EQ(app.scenes.active()->name(), scene);
  }
  Press("Ben");
  backEnd.Settle();
  ASSERT_TRUE(Comes("ShipDashboard"));
  EXPECT_EQ(Pennants(), "");
  EXPECT_EQ(StoredPlace(0), "0-0-1");

  Play("ProgressSheet");
  BootClock::Set(clock += 3 * 3600);
  Run(1);
  EXPECT_EQ(app.scenes.active()->name(), "ProgressSheet") << "It isn't saved";
  Play("ShipDashboard");
  EXPECT_TRUE(Comes("WhoIsPlaying"));
}

TEST_F(SchoolDayTest, ALessonGoesOnToItsLastScreenWhenTheAccountIsWithdrawn) {
  app.scenes.persistent().Add<AccountGuard>();
  Board(0);
  lessonSessionData->ReportLessonStepCompletion({{0, 0, 3}, DateTime::Now()});
  SetSail();
  ASSERT_TRUE(Comes("PictureSnap"));
  backEnd.server->accounts.WithdrawTokens(family.user);
  Begin("PictureSnap");
  Finish();
  backEnd.Settle();
  PressOn<LessonFeedbackScreen>("Next");
  PressOn<LessonCooldownScreen>("Back");
  EXPECT_TRUE(Comes("SignIn"));
}

}  // namespace Tandrel::Lessons
