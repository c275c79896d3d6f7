#include "app-frame/audio/AudioChannel.h"
#include "app-frame/mornel/ImageButton.h"
#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "engine/test/Finger.h"
#include "lessons/zones/FriendZoneUI.h"
#include "lessons/zones/FunZoneSelectionUI.h"
#include "literacy/curriculum/MinigameSelection.h"
#include "minigame/test/MinigameTest.h"
#include "progress/CurriculumSources.h"
#include "progress/LearnerRecord.h"
#include "progress/LibrarySessionData.h"
#include "progress/SessionData.h"

namespace Tandrel {

using namespace std::chrono_literals;

class ZonesTest : public MinigameTest {
 protected:
  ZonesTest() {
    app.Start("FriendZone");  // with all that runs beside the scenes
    SetClock(0min);
    LearnerRecord::Subscribe([this] { return LearnerRecord{_learner}; });
    Choose(1);
  }

  static void SetClock(TimeSpan later) { WallClock::Set((DateTime(2024, 5, 1, 9) + later).ticks()); }
  void Choose(int learner) {
    _learner = learner;
    Await(sessionDataLoader->LoadAsync());
    Await(librarySessionDataLoader->LoadAsync());
  }
  static void DoLesson(int step = 2) {
    lessonSessionData->ReportLessonStepCompletion({{0, 1, step}, DateTime::Now()});
  }

  std::string FriendZone() {
    Play("FriendZone");
    Run(.4f);  // a press that came sooner would belong to a double click
    return FriendsAre();
  }
  static std::string FriendsAre() {
    if (FindAny<FriendZones::GameListUI>()) return "open";
    return std::ranges::any_of(FindAll<Label>(),
                               [](auto label) { return label->text().starts_with("First"); })
               ? "presents"
               : "asleep";
  }
  void EndGame(const std::string& zone) {
    Enter();
    if (!game) return;
    game->flow->exit->Set();
    EXPECT_TRUE(RunUntil([&] { return !game && app.scenes.active()->name() == zone; }, 5));
    Run(.2f);
  }
  void PlayWithFriends(TimeSpan from, TimeSpan until) {
    SetClock(from);
    ASSERT_EQ(FriendZone(), "open");
    Press("Finger Dance");
    Run(.05f);
    SetClock(until);
    EndGame("FriendZone");
  }

 private:
  int _learner = 0;
};

TEST_F(ZonesTest, FriendsPlayForTwentyMinutesAfterALessonOrABook) {
  EXPECT_EQ(FriendZone(), "presents");
  DoLesson();
  PlayWithFriends(5min, 10min);
  const JSONNode stored = JSONNode::Parse(Preferences::Get("Friend zone sessions 1").text());
  EXPECT_EQ(stored[0]["gameId"].text(), "FingerDance");
  EXPECT_EQ(ReadDate(stored[0]["endTimestamp"]) - ReadDate(stored[0]["startTimestamp"]), TimeSpan(5min));
  PlayWithFriends(23min, 25min);
  EXPECT_EQ(FriendZone(), "asleep") << "gaps count";
  EXPECT_EQ(lessonSessionData->session->lastCompletedLessonActivity, (LessonStamp{0, 1, 2}));

  SetClock(26min);
  Await(librarySessionDataLoader->LoadAsync());
  EXPECT_EQ(FriendZone(), "asleep") << "nothing has been read";
  librarySessionData->ReportBookResult("book", 3);
  PlayWithFriends(30min, 50min);
  EXPECT_EQ(FriendZone(), "asleep");
  SetClock(51min);
  DoLesson();
  EXPECT_EQ(FriendZone(), "open");
  SetClock(24h);
  EXPECT_EQ(FriendZone(), "presents");

  Await(curriculumContent->LoadAsync());
  SetClock(10h);
  DoLesson(curriculumContent->curriculum()->GetStepCountForLesson(0, 1));
  SetClock(21h);
  EXPECT_EQ(FriendZone(), "asleep") << "the ship still rests, and can't sail to a lesson";
  Press("Lessons");
  Run(.1f);
  EXPECT_EQ(app.scenes.active()->name(), "FriendZone");
  SetClock(23h);
  Run(1.1f);
  EXPECT_EQ(FriendsAre(), "presents") << "the zone was left open";
  Press("Lessons");
  Run(.1f);
  EXPECT_EQ(app.scenes.active()->name(), "Lessons");
}

TEST_F(ZonesTest, AGameInWhichTheAppIsClosedCounts) {
  DoLesson();
  SetClock(5min);
  ASSERT_EQ(FriendZone(), "open");
  Press("Finger Dance");
  Run(.05f);
  const auto lastsUntil = [&](TimeSpan end) {
    const JSONNode written = JSONNode::Parse(ReadFile(folder.path + "/preferences.json"));
    return ReadDate(JSONNode::Parse(written["Friend zone sessions 1"].text())[0]["endTimestamp"]) ==
           DateTime(2024, 5, 1, 9) + end;
  };
  SetClock(15min);
  app.TellPause(true);
  EXPECT_TRUE(lastsUntil(15min)) << "a paused app may be ended without notice";
  app.TellPause(false);
  SetClock(20min);
  EndGame("FriendZone");
  EXPECT_TRUE(lastsUntil(20min));
}

TEST_F(ZonesTest, NoChildUsesUpAnothersTime) {
  DoLesson();
  PlayWithFriends(5min, 30min);
  Choose(2);
  SetClock(1min);
  DoLesson();
  EXPECT_EQ(FriendZone(), "open");
  Preferences::Set("Friend zone sessions 2", "[{");
  EXPECT_EQ(FriendZone(), "open");
}

TEST_F(ZonesTest, EachFriendOffersARealGameWhoseTimeCounts) {
  DoLesson();
  FriendZone();
  const std::vector<GameInfo> games = ZoneGames::all();
  std::set<std::string> played;
  int plays = 0;
  for (int row = 0; row < 3; ++row) {
    for (size_t card = 0; card < FindAll<Mornel::ImageButton>().size() && !HasFailure(); ++card) {
      Finger::Tap(*FindAll<Mornel::ImageButton>()[card]);
      Run(.05f);
      played.insert(FindAny<Minigame>()->info->id);
      const auto offer = std::ranges::find(games, app.scenes.active()->name(), &GameInfo::scene);
      EXPECT_TRUE(offer != games.end() && offer->name == FindAny<Minigame>()->info->title) << card;
      FriendZone();
      EXPECT_EQ(JSONNode::Parse(Preferences::Get("Friend zone sessions 1").text()).elements().size(),
                ++plays);
    }
    Press("Further");
    Run(.5f);
  }
  EXPECT_EQ(played.size(), ZoneGames::forFun().size() + ZoneGames::forTwo().size());
}

TEST_F(ZonesTest, WhoHasMissedWhatToDoHearsItTwiceMoreAndAgainAfterATouchThatLedNowhere) {
  for (const auto& [scene, line] : {std::pair("Lessons", "lessons.first.1"),
                                    {"Library", "library.notyet.1"},
                                    {"StoryShelf", "storytime.welcome.1"},
                                    {"FriendZone", "zones.early.1"},
                                    {"FunZone", "zones.fair.1"}}) {
    const auto countLines = [&] {
      int lines = 0;
      for (bool wasSaid = false; RunUntil([&] { return IsSaid(line) != wasSaid; }, 20); wasSaid = !wasSaid)
        lines += !wasSaid;
      return lines;
    };
    Play(scene);
    EXPECT_EQ(countLines(), 3) << scene;
    Finger::Tap(Vec2{0, 5});
    EXPECT_EQ(countLines(), 1) << scene;
  }

  int lines = 0;
  AudioChannel::onVOXStartPlay() += [&](auto) { ++lines; };
  Play("FunZone");
  for (int touches = 0; touches < 60; ++touches) {
    Finger::Tap(Vec2{0, 5});
    Run(3);
  }
  EXPECT_EQ(lines, 6) << "Who looks around for three minutes isn't told all the time";
}

TEST_F(ZonesTest, TheFairHasAStallForEveryGameAndNoOther) {
  Play("FunZone");
  Run(.2f);
  const auto fair = FindAny<FunZone::FunZoneSelectionUI>();
  int games = 0;
  fair->onButtonClicked = [&](GameInfo game) { games += bool(SceneEntry::Find(game.scene)); };
  const auto& stalls = fair->GetBelow<Canvas>()->object().Find("Stalls")->children();
  for (const auto& stall : stalls) stall->Get<Button>()->Click();
  EXPECT_EQ(games, stalls.size());

  const std::vector<GameInfo> offered = ZoneGames::all();
  for (const SceneEntry& scene : SceneEntry::all()) {
    const bool isGame = EnumNames<MinigameSelection>::Parse(scene.name) ||
                        EnumNames<NonLiteracyMinigameSelection>::Parse(scene.name);
    EXPECT_TRUE(!isGame || std::ranges::count(offered, scene.name, &GameInfo::scene) == 1)
        << scene.name << " needs a line in GameInfo.cpp";
  }
}

TEST_F(ZonesTest, TheFairPlaysAGameBesideItselfAndComesBackToTheSameStalls) {
  Play("FunZone");
  Run(.2f);
  const size_t buttons = FindAll<Button>().size();
  Press("Further");
  Run(1);
  for (int time = 0; time < 2; ++time) {
    Press("Pinball");
    Run(.05f);
    EXPECT_EQ(app.scenes.active()->name(), "FunPinball");
    EXPECT_FALSE(FindAny<FunZone::FunZoneSelectionUI>()->isActiveAndEnabled());
    EndGame("FunZone");
    EXPECT_EQ(FindAll<Button>().size(), buttons);
  }
  Press("Back");
  EXPECT_TRUE(RunUntil([this] { return bool(app.scenes.Find("ShipDashboard")); }, 1));
}

}  // namespace Tandrel
