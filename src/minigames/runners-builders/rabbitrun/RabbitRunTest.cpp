#include <set>

#include "app-frame/audio/AudioChannel.h"
#include "engine/drawing/SkeletonAnimation.h"
#include "engine/drawing/View.h"
#include "engine/input/Pointers.h"
#include "engine/physics/Collider.h"
#include "minigame/models/MinigameCorrectnessCounter.h"
#include "minigame/models/MinigameInputStruggleDetector.h"
#include "minigame/test/MinigameTest.h"
#include "minigames/runners-builders/rabbitrun/Coast.h"
#include "minigames/runners-builders/rabbitrun/Interactables.h"
#include "minigames/runners-builders/rabbitrun/RabbitRunCues.h"
#include "minigames/runners-builders/rabbitrun/RabbitRunGameLogic.h"
#include "minigames/runners-builders/rabbitrun/RabbitRunPlayer.h"

namespace Tandrel::RabbitRun {

namespace {

class RabbitRunTest : public MinigameTest {
 protected:
  /// What a run has come to, as the first rabbit saw it.
  struct Tally {
    int taken = 0, missed = 0, hits = 0, falls = 0;
    std::set<MovementState> states;
  };

  RabbitRunPlayer& rabbit() const {
    if (!_rabbit) _rabbit = the<RabbitRunPlayer>();
    return *_rabbit;
  }
  Vec2 place() const { return rabbit().object().position().xy() - Vec2{0, groundY}; }
  float placeOnScreen() const { return place().x - View::Current().centre.x; }

  // Both are felt in the next frame.
  void Hold() {
    const Vec3 disk = the<MinigameInputDiskUI>().disks().back()->object().position();
    Pointers::Current().Press(0, _finger = View::Current().ToScreen(disk));
  }
  void LetGo() { Pointers::Current().Release(0, _finger); }
  void Hop() {
    Hold();
    Run(.1f);
    LetGo();
    Run(.1f);
  }
  void StayOnFlatLand() { the<RabbitRunGameLogic>().GenerateFlatPlatform(); }

  /// Where the items are that can still be taken, seen from the rabbit's x and the ground.
  std::vector<Vec2> Items() const {
    std::vector<Vec2> items;
    const Vec2 origin{place().x, groundY};
    for (const Ref<Collider>& near : Physics::OverlapBox(origin, {40, 20})) {
      if (near->Get<Item>()) items.push_back(near->object().position().xy() - origin);
    }
    std::ranges::sort(items, {}, &Vec2::x);
    return items;
  }

  /// Plays as a child who only looks at the carrots: each leap is to have its top at the next group of them.
  Tally JumpForCarrots(float seconds, float frame = 1 / 30.f) {
    const Ref<SceneObject> listener = game->Add("Listener");
    Tally tally;
    rabbit().onCarrotInteraction += {listener, [&] { ++tally.taken; }};
    rabbit().onCarrotBundleInteraction += {listener, [&] { ++tally.taken; }};
    rabbit().onObstacleInteraction += {listener, [&] { ++tally.hits; }};
    float held = -1;
    for (float played = 0; played < seconds; played += frame) {
      std::optional<Rect> group;
      for (const Vec2 item : Items()) {
        tally.missed += item.x < -2;
        if (item.x < 0 || item.y < 3 || (group && item.x > group->min.x + 4.5f)) continue;
        group = group.value_or(Rect{item, item}).Joined({item, item});
      }
      if (group) {
        const bool isHigh = group->max.y > 4;
        const float hold = isHigh ? .5f : .1f, toTop = isHigh ? .75f : .375f;
        const float secondsLeft = group->Centre().x / (rabbit().GetMoveSpeed() + .4f) - toTop;
        if (held < 0 && secondsLeft < hold && secondsLeft > 0) Hold(), held = 0;
        if (held >= hold && secondsLeft < 0) LetGo(), held = -1;
      }
      if (held >= 0) held += frame;
      app.Frame(frame);
      tally.falls += place().y < -.8f;
      tally.states.insert(rabbit().GetState());
    }
    EXPECT_FALSE(game->flow->isInterrupted());
    LetGo();
    listener->Destroy();
    app.Frame(frame);
    return tally;
  }

 private:
  mutable Ref<RabbitRunPlayer> _rabbit;
  Vec2 _finger;
};

}  // namespace

TEST_F(RabbitRunTest, TheTutorialRepeatsEachInstructionUntilTheChildHasJumpedAndCaughtACarrot) {
  Open("RabbitRun", WithTutorial);
  Run(.5f);
  Hop();
  EXPECT_NEAR(place().y, 0, .01f) << "the disk is closed during the first words";
  ASSERT_TRUE(RunUntil([] { return IsSaid("rabbitrun.jump.2"); }));
  EXPECT_TRUE(IsHandShown());
  Hop();
  EXPECT_GT(place().y, .3f);
  ASSERT_TRUE(RunUntil([] { return IsSaid("rabbitrun.carrot.2"); })) << "no carrot comes without a jump";
  ASSERT_TRUE(RunUntil(IsHandShown));
  Hop();
  ASSERT_TRUE(WaitForTutorialEnd());
  EXPECT_EQ(the<MinigameCorrectnessCounter>().totalCorrectEventCount(), 0);

  game->flow->onBoardingEnd->Next();
  Run(.5f);
  rabbit().onCarrotInteraction();
  EXPECT_EQ(the<MinigameCorrectnessCounter>().totalCorrectEventCount(), 1) << "once, after two set-ups";
}

TEST_F(RabbitRunTest, ARunIsCountedGetsFasterAndEndsWithAPantingRabbit) {
  Open("RabbitRun");
  const float firstSpeed = rabbit().GetMoveSpeed();
  const Tally good = JumpForCarrots(30);
  const float goodSpeed = rabbit().GetMoveSpeed();
  EXPECT_GT(goodSpeed, firstSpeed + .3f);
  rabbit().onObstacleInteraction();
  Run(.1f);
  EXPECT_LT(rabbit().GetMoveSpeed(), goodSpeed);

  game->flow->roundPrompt->Push();
  ASSERT_TRUE(RunUntil([] { return IsSaid("rabbitrun.prompt.1"); }));

  game->timer->Set(.1f);
  ASSERT_TRUE(RunUntil([] { return IsSaid("rabbitrun.end.1"); }));
  Run(1.5f);
  EXPECT_EQ(rabbit().GetState(), MovementState::Panting);
  EXPECT_EQ(rabbit().figure->timeScale, 1);
  EXPECT_NEAR(placeOnScreen(), 0, 1);
  const TandrelBackend::MinigameStats stats = Finish();
  EXPECT_GE(stats.totalCorrectCount, good.taken);
  EXPECT_GE(stats.score, good.taken);
  EXPECT_GE(stats.totalErrorCount, 1);
}

TEST_F(RabbitRunTest, ALeapBeginsAtTheReleaseAndIsAsHighAtAnyFrameRate) {
  Open("RabbitRun");
  StayOnFlatLand();
  for (const int rate : {30, 60, 120}) {
    for (const auto& [hold, height] : {std::pair{.1f, 1.7f}, {.4f, 2.72f}, {.9f, 3.4f}, {0.f, 1.7f}}) {
      Hold();
      for (int i = 0; i < std::lround(hold * rate); ++i) app.Frame(1.f / rate);
      LetGo();
      app.Frame(1.f / rate);
      EXPECT_GT(place().y, .03f);
      float highest = 0;
      for (int i = 0; i < 2 * rate; ++i, app.Frame(1.f / rate)) highest = std::max(highest, place().y);
      EXPECT_NEAR(highest, height, .01f) << rate << " frames a second, held for " << hold;
    }
  }
}

TEST_F(RabbitRunTest, APressInTheAirLowersNoLeap) {
  Open("RabbitRun");
  StayOnFlatLand();
  Hold();
  Run(.9f);
  LetGo();
  Hold();
  float highest = 0;
  for (int i = 0; i < 60; ++i, app.Frame()) highest = std::max(highest, place().y);
  EXPECT_NEAR(highest, 3.4f, .01f);
}

TEST_F(RabbitRunTest, TheRabbitKeepsItsPlaceOnTheScreenThroughUnevenFramesAndAPause) {
  Open("RabbitRun");
  StayOnFlatLand();
  Run(2);
  const float first = placeOnScreen();
  for (int i = 0; i < 200; ++i) {
    app.Frame(Random::Range(1 / 120.f, 1 / 30.f));
    ASSERT_NEAR(placeOnScreen(), first, .01f);
  }

  Hold();
  Run(.7f);
  EXPECT_EQ(rabbit().GetState(), MovementState::JumpCharged);
  game->flow->gamePause->Push();
  Run(.1f);
  const Vec2 paused = place();
  LetGo();
  Run(1);
  EXPECT_EQ(place(), paused);
  game->flow->gamePause->PopUntilRemoved();
  Run(.2f);
  EXPECT_EQ(rabbit().GetState(), MovementState::Grounded);
}

TEST_F(RabbitRunTest, JumpingForTheCarrotsTakesThemAllAndClearsEverythingAtEveryLevel) {
  std::set<MovementState> states;
  for (int seed = 0; seed < 50; ++seed) {
    Random::Seed(seed);
    OpenAt(seed % 5 == 4 ? "RabbitRunAR" : "RabbitRun", seed % 3);
    the<MinigameAdaptiveness>().adaptiveness(seed % 2);
    const Tally tally = JumpForCarrots(17);
    EXPECT_GE(tally.taken, 2) << seed;
    EXPECT_EQ(std::tuple(tally.missed, tally.hits, tally.falls), std::tuple(0, 0, 0)) << seed;
    states.insert(tally.states.begin(), tally.states.end());
  }
  EXPECT_TRUE(states.contains(MovementState::SlopeUp) && states.contains(MovementState::SlopeDown));
}

TEST_F(RabbitRunTest, ARabbitThatNeverJumpsStaysInSightAndTheCoastDoesNotGrow) {
  for (const char* scene : {"RabbitRun", "RabbitRunAR"}) {
    OpenAt(scene, 1, WithoutTutorial, [this] { game->timer->SetActive(false); });
    the<MinigameAutoQuickHelpProcess>().SetActive(false);
    std::set<MovementState> states;
    for (int frame = 0; frame < 90 * 30; ++frame) {
      app.Frame(1 / 30.f);
      states.insert(rabbit().GetState());
      ASSERT_NEAR(placeOnScreen(), -4.2f, 3) << scene;
      ASSERT_GT(place().y, -2) << scene;
    }
    EXPECT_TRUE(states.contains(MovementState::KnockBack)) << scene;
    EXPECT_TRUE(states.contains(MovementState::JumpUp)) << "a whale has tossed it";
    EXPECT_LE(the<Coast>().GetAllBelow<LevelPiece>().size(), 6u);
    EXPECT_LE(the<Coast>().GetAllBelow<Interactable>().size(), 50u);
  }
}

TEST_F(RabbitRunTest, ARunThatEndsAboveTheWaterStillBringsTheRabbitAshore) {
  for (const char* scene : {"RabbitRun", "RabbitRunAR"}) {
    OpenAt(scene, 1);
    the<MinigameAutoQuickHelpProcess>().SetActive(false);
    ASSERT_TRUE(RunUntil([this] { return bool(game->GetBelow<Whale>()); }, 50));
    const Ref<Whale> whale = the<Whale>();
    ASSERT_TRUE(RunUntil([&] { return whale->object().position().x - place().x < 3.8f; }));
    game->flow->gameEnd->Set();
    ASSERT_TRUE(RunUntil([this] { return place().y < -.5f; })) << scene;
    Run(6);
    EXPECT_GT(place().x - whale->object().position().x, 1.1f) << scene;
    EXPECT_NEAR(place().y, 0, .01f) << scene;
  }
}

TEST_F(RabbitRunTest, EitherDiskServesTwoRabbitsAndNothingIsCounted) {
  Open("RabbitRunTwoPlayer");
  Run(.5f);
  Hop();
  for (const auto& each : game->GetAllBelow<RabbitRunPlayer>())
    EXPECT_EQ(each->GetState(), MovementState::JumpUp);
  EXPECT_EQ(the<MinigameInputDiskUI>().disks().size(), 2u);
  EXPECT_GT(JumpForCarrots(15).taken, 0);
  game->timer->Set(.1f);
  EXPECT_TRUE(RunUntil([] { return IsSaid("rabbitrun.twoend.1"); }));
  const TandrelBackend::MinigameStats stats = Finish();
  EXPECT_GT(stats.score, 0);
  EXPECT_EQ(stats.totalCorrectCount + stats.totalErrorCount, 0);
}

TEST_F(RabbitRunTest, InTheScrollingWorldTheRabbitStaysAndOnlyTheDifficultyMoves) {
  Open("RabbitRunAR");
  const float x = place().x;
  EXPECT_GT(JumpForCarrots(15).taken, 0);
  EXPECT_EQ(place().x, x);
  EXPECT_GT(the<MinigameAdaptiveness>().adaptiveness(), 0);
  for (int frame = 0; frame < 10; ++frame) {
    const float before = the<Coast>().object().position().x;
    app.Frame(1 / 120.f);
    EXPECT_NEAR(before - the<Coast>().object().position().x, rabbit().GetMoveSpeed() / 120, .002f)
        << "judder";
  }
  game->timer->Set(.1f);
  EXPECT_EQ(Finish().totalCorrectCount, 0);
}

TEST_F(RabbitRunTest, RowsOfPickupsJumpsAndHitsAreCommentedOn) {
  const auto vox = Play([](Scene&) {})->Add<RabbitRunMinigameVoxManager>();
  const std::pair<std::string, Ref<VOXAudioEvent>> lines[] = {
      {"p", vox->getPickable},     {"P", vox->straightGetPickables},   {"j", vox->successfulJump},
      {"h", vox->hitObstacle},     {"H", vox->straightHitObstacles},   {"w", vox->welcome},
      {"e", vox->singlePlayerEnd}, {"E", vox->multiplayerEnd},         {"r", vox->correctTarget},
      {"x", vox->wrongTarget},     {"n", vox->pleaseWaitForNextTarget}};
  for (const auto& [deeds, expected] : {std::pair{"pppppppp", "..p.P..p"},
                                        {"hhhhhhph", "hhhhHH.h"},
                                        {"jjpjhjj", "...jh.."},
                                        {"weErxn", "weErxn"}}) {
    std::string said;
    for (const char deed : std::string_view(deeds)) {
      if (deed == 'p') vox->GetPickableEvent();
      if (deed == 'j') vox->SuccessfulJumpEvent();
      if (deed == 'h') vox->HitObstacleEvent();
      if (deed == 'w') vox->WelcomeEvent();
      if (deed == 'e') vox->EndGameEvent(1);
      if (deed == 'E') vox->EndGameEvent(2);
      if (deed == 'r') vox->CorrectTargetEvent();
      if (deed == 'x') vox->WrongTargetEvent();
      if (deed == 'n') vox->PleaseWaitForNextTargetEvent();
      const auto line =
          std::ranges::find_if(lines, [](const auto& each) { return each.second->isPlaying(); });
      said += line == std::end(lines) ? "." : line->first;
      AudioChannel::SkipAllTrackedVOXAudioEvent();
    }
    EXPECT_EQ(said, expected);
  }
}

TEST_F(RabbitRunTest, NoWildFingerStopsARun) {
  for (const char* scene : {"RabbitRun", "RabbitRunTwoPlayer", "RabbitRunAR"}) {
    Open(scene);
    PlayWildly(25, 7);
    game->timer->Set(.1f);
    Finish();
  }
}

}  // namespace Tandrel::RabbitRun
