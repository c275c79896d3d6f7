#include "app-frame/scenery/Puffin.h"
#include "engine/physics/Collider.h"
#include "minigame/framework/motion/FieldLayer.h"
#include "minigames/search-shooters/aiming/test/AimingTest.h"
#include "minigames/search-shooters/pancakes/DorezEdovaControllers.h"

namespace Tandrel::DorezEdova {

class DorezEdovaTest : public Aiming::AimingTest {
 protected:
  DorezEdovaGameLogic& logic() const { return the<DorezEdovaGameLogic>(); }

  /// Those that are above the table with their whole word.
  std::vector<Ref<Pancake>> InTheAir() const {
    std::vector<Ref<Pancake>> flying;
    for (const Ref<GameTarget>& target : targets().allTargets()) {
      if (target->Get<Collider>()->isActiveAndEnabled() && target->object().position().y > -1.5f) {
        flying.push_back(As<Pancake>(target));
      }
    }
    return flying;
  }

  /// Waits for a pancake that is right, or wrong, and has the air around it to itself.
  Ref<Pancake> WaitFor(bool isRight) {
    Ref<Pancake> found;
    RunUntil([&] {
      if (isOver()) return true;
      for (const Ref<Pancake>& pancake : InTheAir()) {
        const auto isClear = [&](const Ref<Pancake>& other) {
          return other == pancake || Length(other->object().position() - pancake->object().position()) > 2.6f;
        };
        const bool isHigh = pancake->object().position().y > 0;
        if (pancake->isRightTarget == isRight && isHigh && std::ranges::all_of(InTheAir(), isClear))
          found = pancake;
      }
      return bool(found);
    });
    return found;
  }

  void Jam(bool isRight) {
    Hold();
    if (const Ref<Pancake> pancake = WaitFor(isRight)) AimAt(pancake);
    LetGo();
  }
};

TEST_F(DorezEdovaTest, BothFormsArePlayedToTheirEndWithEitherHand) {
  for (const std::string scene : {"DorezEdova", "FunDorezEdova"}) {
    SCOPED_TRACE(scene);
    hand = hand == InputOrientation::Left ? InputOrientation::Right : InputOrientation::Left;
    Open(scene, WithoutTutorial, [&] { game->timer->mainDuration = std::chrono::seconds(40); });
    ASSERT_TRUE(WaitForDisk());
    Jam(false);
    int jammed = 0;
    for (; WaitForDisk(); ++jammed) Jam(true);
    const auto stats = Finish();
    EXPECT_GT(jammed, 2);
    EXPECT_EQ(std::pair(stats.totalCorrectCount, stats.totalErrorCount), std::pair(jammed, 1));
  }
}

TEST_F(DorezEdovaTest, ReadingPaysInDorezEdova) {
  const auto jamNewest = [&] {
    Hold();
    RunUntil([&] { return isOver() || !InTheAir().empty(); });
    if (!isOver()) AimAt(InTheAir().back());
    LetGo();
  };
  const auto isGlowing = [&] { return As<Pancake>(targets().targets().back())->isGlowing; };
  ExpectThatReadingPays("DorezEdova", {.reader = [&] { Jam(true); },
                                       .stubborn = jamNewest,
                                       .guesser = [&] { Jam(Random::Range(0, 3) == 0); },
                                       .follower = [&] { Jam(isGlowing()); },
                                       .waitForTurn = [&] { return WaitForDisk(); }});
}

TEST_F(DorezEdovaTest, ABeginnerHasEachWordInPlainViewForLongEnough) {
  Open("DorezEdova");
  WaitForDisk();
  std::map<Pancake*, float> inView;
  float longestWait = 0, waited = 0;
  for (float time = 0; time < 24; time += .1f) {
    Run(.1f);
    waited += .1f;
    for (const Ref<Pancake>& pancake : InTheAir()) {
      inView[pancake.Get()] += .1f;
      if (pancake->isRightTarget) waited = 0;
      for (const Ref<Pancake>& other : InTheAir()) {
        if (other != pancake)
          ASSERT_GT(Length(other->object().position() - pancake->object().position()), 2.8f);
      }
    }
    longestWait = std::max(longestWait, waited);
  }
  EXPECT_EQ(inView.size(), 3u);
  for (const auto& [pancake, seconds] : inView) EXPECT_GT(seconds, 9);
  EXPECT_LT(longestWait, 8);
}

TEST_F(DorezEdovaTest, AtFunAPictureStaysInViewForASlowChildWhoIsAlwaysRight) {
  Open("FunDorezEdova");
  WaitForDisk();
  the<MinigameAdaptiveness>().adaptiveness(1);
  Hold();
  const Ref<Pancake> before = logic().lastTossed();
  ASSERT_TRUE(RunUntil([&] { return logic().lastTossed() != before; }));
  const Ref<Pancake> pancake = logic().lastTossed();
  ASSERT_TRUE(RunUntil([&] { return Contains(InTheAir(), pancake); }));
  float seconds = 0;
  for (; Contains(InTheAir(), pancake); seconds += .1f) Run(.1f);
  EXPECT_GT(seconds, 6);
}

TEST_F(DorezEdovaTest, ANearMissIsNoErrorAndTheSecondErrorMakesTheRightOneGlow) {
  Open("DorezEdova");
  int errors = 0, prompts = 0;
  the<MinigameLifecycle>().onErrorEvent += [&] { ++errors; };
  WaitForDisk();
  game->flow->roundPrompt->onVisit += [&] { ++prompts; };
  const MinigameTargets::Targets round = targets().allTargets();
  Hold();
  AimAt(Mark(WaitFor(true)).Shifted({0, 290}));
  LetGo();
  WaitForDisk();
  EXPECT_EQ(std::pair(errors, prompts), std::pair(0, 0));

  for (const bool glows : {false, true}) {
    Shoot(Mark::InWorld({-8.5f, 3}));
    WaitForDisk();
    EXPECT_EQ(As<Pancake>(round[0])->isGlowing, glows);
  }
  EXPECT_EQ(std::pair(errors, prompts), std::pair(2, 2));
  EXPECT_EQ(targets().allTargets(), round);
}

TEST_F(DorezEdovaTest, APancakeOfTheRoundBeforeEndsItsPassAsADecoyUnlessItsWordIsAskedNow) {
  const auto word = [](const char* gpcs) { return MakeGameElement({.gPCText = GPCText::Parse(gpcs)}); };
  const char *cat = "c-c/a-a1/t-t", *cap = "c-c/a-a1/p-p", *can = "c-c/a-a1/n-n";
  Open("DorezEdova");
  WaitForDisk();
  logic().ClearTargetsOnConveyor();
  logic().SpawnTargetsOnConveyor({.targets = {{word(cat), {word(cap)}}}});
  const MinigameTargets::Targets before = targets().allTargets();
  ASSERT_TRUE(RunUntil([&] { return InTheAir().size() == 2; }));

  logic().SpawnTargetsOnConveyor({.targets = {{word(cap), {word(can)}}}});
  EXPECT_FALSE(before[0]->isRightTarget);
  EXPECT_TRUE(before[1]->isRightTarget);
  Run(13);
  EXPECT_FALSE(before[0] || before[1]);
  EXPECT_EQ(targets().allTargets().size(), 2u);

  const auto blot = [](Color color) {
    return MakeGameElement({.image = FindPicture("color-box"), .imageColor = color});
  };
  logic().SpawnTargetsOnConveyor({.targets = {{blot(Theme::coral)}}});
  const Ref<GameTarget> coral = targets().targets().front();
  ASSERT_TRUE(RunUntil([&] { return coral->isActiveAndEnabled(); }));
  logic().SpawnTargetsOnConveyor({.targets = {{blot(Theme::sea)}}});
  EXPECT_FALSE(coral->isRightTarget) << "Blots of two colours are two things";
}

TEST_F(DorezEdovaTest, TheLevelsBringTheBellUnevenSpeedsAndSpin) {
  for (const int level : {0, 1, 2}) {
    SCOPED_TRACE(level);
    OpenAt("DorezEdova", level);
    const Ref<Pancake> pancake = WaitFor(true);
    const FieldObject& flight = *pancake->Get<FieldObject>();
    EXPECT_EQ(the<MinigameObstacles>().obstacles().size(), level > 0);
    EXPECT_EQ(flight.speedFactor > logic().data.targetSpeed.value(), level > 0);
    EXPECT_EQ(pancake->object().right().x != 1, level == 2);
    EXPECT_NEAR(pancake->GetBelow<Aiming::TargetFace>()->object().right().x, 1, .001f);

    the<MinigameAdaptiveness>().adaptiveness(1);
    EXPECT_EQ(logic().targetConveyors[0]->speedFactor(), level > 0 ? 2 : 1) << "A slow reader plays at Fun";
  }
}

TEST_F(DorezEdovaTest, TheTutorialGoesOnAfterAMissAndLeavesNoPancakeBehind) {
  for (const std::string scene : {"DorezEdova", "FunDorezEdova"}) {
    SCOPED_TRACE(scene);
    Open(scene, WithTutorial);
    EXPECT_TRUE(RunUntil(IsHandShown));
    EXPECT_FALSE(disk().IsInteractable());
    const Ref<GameTarget> demonstrated = WaitForDemonstration();
    EXPECT_TRUE(demonstrated && demonstrated->isRightTarget);
    EXPECT_TRUE(IsSaid("dorezedova.instructions.1"));
    for (const bool isRight : {false, true}) {
      ASSERT_TRUE(WaitForDisk());
      Jam(isRight);
    }
    EXPECT_TRUE(WaitForTutorialEnd());
    EXPECT_TRUE(targets().allTargets().empty());
    EXPECT_EQ(std::ranges::count_if(FindAll<Puffin>(), &Puffin::isActiveAndEnabled), 1);
  }
}

TEST_F(DorezEdovaTest, NoOrderOfTapsAndPausesStopsTheGame) {
  for (const std::string scene : {"DorezEdova", "FunDorezEdova"}) {
    SCOPED_TRACE(scene);
    OpenAt(scene, MinigameComplexity::Crazy);
    for (unsigned seed = 0; seed < 6 && WaitForDisk(); ++seed) {
      Hold();
      if (const Ref<Pancake> pancake = WaitFor(seed % 2)) AimAt(pancake);
      finger.Release();
      PlayWildly(3, seed);
    }
    Finish();
  }
}

}  // namespace Tandrel::DorezEdova
