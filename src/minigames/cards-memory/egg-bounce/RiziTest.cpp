#include "engine/core/Scene.h"
#include "engine/input/Keyboard.h"
#include "engine/physics/RigidBody.h"
#include "engine/test/Finger.h"
#include "engine/ui/Image.h"
#include "minigame/models/MinigameHandler.h"
#include "minigame/test/MinigameTest.h"
#include "minigames/cards-memory/egg-bounce/CaveThings.h"
#include "minigames/cards-memory/egg-bounce/RiziControllers.h"
#include "minigames/cards-memory/egg-bounce/RiziEgg.h"
#include "minigames/cards-memory/egg-bounce/RiziLevel.h"
#include "minigames/cards-memory/egg-bounce/RiziPaddle.h"

namespace Tandrel::Rizi {

class RiziTest : public MinigameTest {
 protected:
  RiziMinigameData& data() { return the<RiziMinigameData>(); }
  RiziGameLogic& logic() { return the<RiziGameLogic>(); }
  RiziAudio& audio() { return the<RiziAudio>(); }
  RiziEgg& egg(int index = 0) { return *data().eggs.at(index); }
  int score() { return the<MinigameScorer>().totalScore(); }
  int lives() { return the<MinigameLives>().Get(0)->count(); }

  void Start(int level, bool isRightHanded = true, const std::string& scene = "Rizi") {
    OpenAt(scene, level, WithoutTutorial, [=] { MinigameVariables::isRightHanded->value(isRightHanded); });
    ASSERT_TRUE(WaitForTask());
  }

  void Hold(int player = 0) {
    fingers[player].Release();
    fingers[player].Press(data().paddles[player]->greenDisk()->position().xy());
  }
  /// Keeps each paddle level with the flying egg that is nearest to it, until the condition holds.
  bool Bat(const std::function<bool()>& isDone, float seconds = 60) {
    return RunUntil(
        [&] {
          for (size_t player = 0; player < data().paddles.size(); ++player) {
            const float x = data().paddles[player]->greenDisk()->position().x;
            Vec2 nearest{-x, 0};
            for (const Ref<RiziEgg>& each : data().eggs) {
              const Vec2 place = each->object().position().xy();
              if (each->isMoving() && (place.x - nearest.x) * x > 0) nearest = place;
            }
            fingers[player].MoveTo({x, nearest.y});
          }
          return isDone();
        },
        seconds);
  }
  static void Throw(RiziEgg& egg, Vec2 from, Vec2 direction) {
    egg.object().position(from);
    egg.rigidbody2D()->velocity = Normalized(direction) * egg.speed();
  }
  void Miss(RiziEgg& egg) {
    Throw(egg, {6.6f, 0}, {1, 0});
    Run(.3f);
  }

  Finger fingers[2]{Finger(0), Finger(1)};
};

TEST_F(RiziTest, HitsScoreAndHardenTheGameAndThreeMissesEndIt) {
  Start(MinigameComplexity::Fun);
  ASSERT_EQ(data().eggs.size(), 1);
  const Vec3 start = egg().object().position();
  Run(1);
  EXPECT_EQ(egg().object().position(), start);

  Hold();
  ASSERT_TRUE(Bat([&] { return egg().speed() > 7.95f; }));
  EXPECT_NEAR(egg().object().localScale().x, .68f, .025f);
  EXPECT_LT(data().paddles[0]->paddleLength, 3);
  EXPECT_GT(score(), 0);
  EXPECT_EQ(score(), data().bounceCount);

  data().bounceCount = 15;  // a good round, after which half of the easing is withheld
  const float size = egg().object().localScale().x;
  Miss(egg());
  fingers[0].Release();
  EXPECT_EQ(lives(), 2);
  const auto isWaitingEgg = [](const Ref<Image>& image) {
    return image->isActiveAndEnabled() && image->picture() == FindPicture("spotted-egg");
  };
  EXPECT_EQ(std::ranges::count_if(FindAny<RiziLivesDisplay>()->GetAllBelow<Image>(), isWaitingEgg), 1);
  ASSERT_TRUE(WaitForTask());
  EXPECT_NEAR(egg().speed(), 7.7f, .1f);
  EXPECT_NEAR(egg().object().localScale().x, size + .14f, .015f);
  EXPECT_NEAR(data().paddles[0]->paddleLength, 3.25f, .02f);

  Hold();
  EXPECT_NEAR(egg().speed(), 5, .1f);
  Bat([] { return false; }, 1.1f);
  EXPECT_GT(egg().speed(), 6.3f);
  Miss(egg());
  ASSERT_TRUE(WaitForTask());
  EXPECT_LT(egg().speed(), 7.5f) << "An egg lost soon after its launch slows the game too";
  Hold();
  Miss(egg());
  const int total = score();
  EXPECT_FALSE(WaitForTask());
  const auto stats = Finish();
  EXPECT_EQ(stats.score, total);
  EXPECT_EQ(stats.totalCorrectCount, total);
  EXPECT_EQ(stats.totalErrorCount, 3);
}

TEST_F(RiziTest, PraiseFollowsTheHitsOfTheRound) {
  Start(MinigameComplexity::Fun);
  for (const auto& [hits, praise] : {std::pair{5, audio().lowAffirmation},
                                     {6, audio().mediumAffirmation},
                                     {16, audio().highAffirmation}}) {
    ASSERT_TRUE(RunUntil([&] { return !data().eggs.empty(); }) && WaitForTask());
    Hold();
    data().bounceCount = hits;
    Miss(egg());
    EXPECT_TRUE(praise->isPlaying()) << hits;
  }
}

TEST_F(RiziTest, ALifeGoesWithTheLastEggThatFlies) {
  Start(MinigameComplexity::Tricky);
  ASSERT_EQ(data().eggs.size(), 3);
  Hold();
  EXPECT_FALSE(egg(1).isMoving());
  Throw(egg(), egg(1).object().position().xy() + Vec2{1.4f, 0}, {-1, 0});
  Run(.1f);
  EXPECT_TRUE(egg(1).isMoving());

  Miss(egg());
  EXPECT_EQ(lives(), 3);
  ASSERT_FALSE(egg(1).isMoving());
  Miss(egg());
  EXPECT_EQ(lives(), 2);
  EXPECT_TRUE(data().eggs.empty());

  ASSERT_TRUE(WaitForTask());
  const int before = score();
  Hold();
  Throw(egg(), {4, data().paddles[0]->object().position().y}, {1, 0});
  Run(.3f);
  EXPECT_EQ(score(), before + 1) << "A reused egg scores once";
}

TEST_F(RiziTest, BouncesAreFlattenedPortalsCarryAndWhirlsBend) {
  Start(MinigameComplexity::Crazy);
  Hold();
  const Vec2& velocity = egg().rigidbody2D()->velocity;
  for (const auto& [isLooser, rise] : {std::pair{false, 1.f}, {true, 1.5f}}) {
    egg().alternateMovementRestrictions = isLooser;
    Throw(egg(), {3, 3.5f}, {-.1f, 1});
    Run(.15f);
    EXPECT_NEAR(velocity.y / velocity.x, rise, .01f);
    EXPECT_NEAR(Length(velocity), egg().speed(), .01f);
  }

  const Ref<RiziPortal> portal = FindAll<RiziPortal>().front();
  const Vec2 exit = portal->portalExit->position().xy();
  Throw(egg(), portal->object().position().xy() - Vec2{1, 0}, {1, 0});
  Run(.5f);
  EXPECT_NEAR(egg().object().position().y, exit.y, .1f);
  EXPECT_GT(egg().object().position().x, exit.x + 1);
  EXPECT_FALSE(egg().rigidbody2D()->isKinematic);

  egg().object().localAngles({});
  egg().rigidbody2D()->angularVelocity = 0;
  Throw(egg(), FindAll<RiziBlackhole>().back()->object().position().xy(), {1, 0});
  Run(.2f);
  EXPECT_GT(velocity.y, 1);
}

TEST_F(RiziTest, EggsStayInTheCaveAndKeepComingUntilTimeIsUp) {
  for (const int level : {MinigameComplexity::Fun, MinigameComplexity::Crazy}) {
    Start(level, level == MinigameComplexity::Fun);
    game->timer->Set(10);
    const float side = level == MinigameComplexity::Fun ? 1 : -1;
    EXPECT_GT(data().paddles[0]->object().position().x * side, 0);
    while (WaitForTask()) {
      Hold();
      Bat([&] {
        for (const Ref<RiziEgg>& each : data().eggs) {
          EXPECT_LT(std::abs(each->object().position().y), 4.5f);
          EXPECT_GT(each->object().position().x * side, -7.6f);
        }
        return data().eggs.empty() || HasFailure();
      });
    }
    fingers[0].Release();
    EXPECT_TRUE(game->timer->isCompleted());
    EXPECT_GT(Finish().score, 2);
  }
}

TEST_F(RiziTest, AfterAPauseTheEggWaitsUntilTheDiskIsHeldAgain) {
  Start(MinigameComplexity::Fun);
  Hold();
  fingers[0].MoveTo({7.6f, 5});
  EXPECT_NEAR(data().paddles[0]->object().position().y, 2.7f, .01f);
  game->flow->gamePause->Push();
  Run(.1f);
  const Vec3 place = egg().object().position();
  Run(3);
  EXPECT_EQ(egg().object().position(), place);
  game->flow->gamePause->PopUntilRemoved();
  Run(2);
  EXPECT_EQ(egg().object().position(), place);
  EXPECT_TRUE(IsHandShown());
  EXPECT_FALSE(data().paddles[0]->isTouched());
  const Vec3 disk = logic().freeDisks().at(0)->object().position();
  EXPECT_GT(Length(Finger::On(*Finger::Find("help")) - disk.xy()), 2.2f) << "It keeps off the bar";
  Hold();
  Run(.2f);
  EXPECT_NE(egg().object().position(), place);
  EXPECT_TRUE(data().paddles[0]->isTouched());
}

TEST_F(RiziTest, AFingerThatStaysDownLaunchesTheNextEggAndGetsNoHelp) {
  Start(MinigameComplexity::Fun);
  Hold();
  for (int hits = 0; hits < 10; ++hits) {
    Throw(egg(), {4, 0}, {1, 0});
    Run(2.5f);
  }
  EXPECT_FALSE(game->flow->isInterrupted()) << "The paddle is right where it is";
  Miss(egg());
  ASSERT_TRUE(RunUntil([&] { return !data().eggs.empty(); }));
  EXPECT_TRUE(RunUntil([&] { return egg().isMoving(); }, 3));
  fingers[0].MoveTo({7.6f, 2});  // the egg may fly so level that it needs no slide
  EXPECT_FALSE(Bat([&] { return game->flow->isInterrupted(); }, 12));
}

TEST_F(RiziTest, TheWormFollowsTheOtherHandOnceTheFirstLetsGo) {
  Start(MinigameComplexity::Fun);
  Hold();
  const Vec2 handle = data().paddles[0]->greenDisk()->position().xy();
  fingers[1].Press(handle);
  fingers[0].Release();
  fingers[1].MoveTo({handle.x, 2});
  EXPECT_NEAR(data().paddles[0]->object().position().y, 2, .01f);
}

TEST_F(RiziTest, TheThermometerFillsAndBreaks) {
  Play([](Scene& scene) { scene.Add<Screen>()->Add<RiziScoreThermometer>(); });
  const auto thermometer = FindAny<RiziScoreThermometer>();
  for (const auto& [value, fill] : {std::pair{0, .2f}, {50, .6f}, {100, .6f}, {101, .6f}}) {
    thermometer->SetScore(value);
    EXPECT_FLOAT_EQ(thermometer->fillAmount(), fill);
    EXPECT_EQ(thermometer->isThermometerBroken(), value >= 100);
  }
}

TEST_F(RiziTest, TheTutorialWaitsForTheChildAndCostsNothing) {
  Open("Rizi", WithTutorial);
  const auto& lines = audio().onboardingInstructions;
  const auto waitForTurn = [&] {
    ASSERT_TRUE(RunUntil([&] { return lines[0]->isPlaying(); }));
    ASSERT_TRUE(RunUntil([&] { return !lines[0]->isPlaying(); }));
    Run(.1f);
  };
  Run(.5f);
  Hold();
  EXPECT_FALSE(logic().isEggLaunched());
  waitForTurn();
  EXPECT_TRUE(lines[1]->isPlaying()) << "The finger that came early counts";

  fingers[0].MoveTo({7.6f, 5});
  fingers[0].Release();
  Throw(egg(), {0, -3}, {1, 0});  // where it doesn't meet the paddle
  for (int times = 0; times < 2; ++times) waitForTurn();
  EXPECT_EQ(egg().rigidbody2D()->velocity, Vec2());
  Hold();
  ASSERT_TRUE(Bat([&] { return lines.back()->isPlaying(); }));
  the<MinigameInputStruggleDetector>().onTouchesInVain();
  ASSERT_TRUE(Bat([&] { return game->flow->onBoardingEnd->isCurrent(); }, 5)) << "It begins again";
  fingers[0].Release();

  ASSERT_TRUE(WaitForTask());
  EXPECT_EQ(score(), 0);
  EXPECT_EQ(lives(), 3);
  EXPECT_FALSE(egg().isMoving());
  Hold();
  Miss(egg());
  EXPECT_EQ(lives(), 2);
}

TEST_F(RiziTest, TwoPlayersLaunchAndScoreTogether) {
  Play("Fishing");
  MinigameHandler::Play("RiziTwoPlayer");
  Run(.05f);
  Enter(WithTutorial);
  Run(8);
  Hold(0);
  fingers[0].MoveTo({-7.6f, 2});
  EXPECT_NEAR(data().paddles[0]->object().position().y, 2, .02f);
  EXPECT_EQ(data().paddles[1]->object().position().y, 0);
  EXPECT_FALSE(logic().isEggLaunched());
  Hold(1);
  ASSERT_TRUE(Bat([&] { return game->flow->onBoardingEnd->isCurrent(); }));
  fingers[0].Release();

  ASSERT_TRUE(WaitForTask());
  Hold(1);
  EXPECT_TRUE(RunUntil([] { return IsSaid("rizi.twoprompt.1"); })) << "It calls the other child again";
  Hold(0);
  ASSERT_TRUE(Bat([&] { return data().bounceCount == 5; }));
  EXPECT_EQ(score(), 2);
  for (Finger& finger : fingers) finger.Release();
  Finish();
  EXPECT_EQ(app.scenes.active()->name(), "Fishing") << "It leads back to where it was begun";
}

TEST_F(RiziTest, TheArrowKeysStandInForTheLeftPlayersFinger) {
  Start(MinigameComplexity::Fun, true, "RiziTwoPlayer");
  Hold(1);
  Keyboard::Current().Press(Key::Up);
  Run(.2f);
  EXPECT_TRUE(logic().isEggLaunched());
  EXPECT_GT(data().paddles[0]->object().position().y, 1);

  game->flow->gamePause->Push();
  Run(.1f);
  game->flow->gamePause->PopUntilRemoved();
  Keyboard::Current().Release(Key::Up);
  Keyboard::Current().Press(Key::Down);
  Run(.6f);
  EXPECT_LT(data().paddles[0]->object().position().y, 0);
}

TEST_F(RiziTest, WildPlayComesToAnEnd) {
  for (const char* scene : {"Rizi", "RiziTwoPlayer"}) {
    Start(MinigameComplexity::Crazy, true, scene);
    game->timer->Set(5);
    for (unsigned seed = 0; seed < 8 && !isOver(); ++seed) {
      for (size_t player = 0; player < data().paddles.size(); ++player) Hold(player);
      for (Finger& finger : fingers) finger.Release();
      PlayWildly(4, seed);
    }
    Finish();
  }
}

}  // namespace Tandrel::Rizi
