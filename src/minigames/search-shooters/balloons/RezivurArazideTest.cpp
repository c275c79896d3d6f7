#include "app-frame/audio/AudioChannel.h"
#include "engine/physics/Physics3D.h"
#include "minigames/search-shooters/aiming/test/AimingTest.h"
#include "minigames/search-shooters/balloons/RezivurArazideControllers.h"

namespace Tandrel::RezivurArazide {

class RezivurArazideTest : public Aiming::AimingTest {
 protected:
  RezivurArazideMinigameData& data() const { return the<RezivurArazideMinigameData>(); }

  /// Where the band with the word is seen.
  static Rect BandOf(const Ref<Balloon>& balloon) {
    const View view = View::Current();
    return {*view.Flatten(balloon->object(), {-1.8f, -.7f}), *view.Flatten(balloon->object(), {1.8f, .7f})};
  }

  /// Those that can be hit, and whose word is on the screen below the wing.
  std::vector<Ref<Balloon>> InView() const {
    constexpr Rect window{{-9.6f, -.7f}, {9.6f, 5.1f}};
    std::vector<Ref<Balloon>> seen;
    for (const Ref<GameTarget>& target : targets().allTargets()) {
      if (!target->Get<Collider3D>()->isActiveAndEnabled()) continue;
      const Rect band = BandOf(As<Balloon>(target));
      if (window.Contains(band.min) && window.Contains(band.max)) seen.push_back(As<Balloon>(target));
    }
    return seen;
  }

  /// Waits for a balloon that is right, or wrong, and has the air around it to itself.
  Ref<Balloon> WaitFor(bool isRight) {
    Ref<Balloon> found;
    RunUntil([&] {
      if (isOver() || !disk().pointer()) return true;
      for (const Ref<Balloon>& balloon : InView()) {
        const auto isClear = [&](const Ref<GameTarget>& other) {
          return other == balloon ||
                 !BandOf(As<Balloon>(other)).Grown(1.2f).Contains(BandOf(balloon).Centre());
        };
        if (balloon->isRightTarget == isRight && std::ranges::all_of(targets().allTargets(), isClear))
          found = balloon;
      }
      return bool(found);
    });
    return found;
  }

  void Catch(bool isRight) {
    Hold();
    if (const Ref<Balloon> balloon = WaitFor(isRight)) AimAt(balloon);
    LetGo();
  }
};

TEST_F(RezivurArazideTest, BothFormsArePlayedToTheirEndWithEitherHand) {
  for (const std::string scene : {"RezivurArazide", "FunRezivurArazide"}) {
    SCOPED_TRACE(scene);
    hand = hand == InputOrientation::Left ? InputOrientation::Right : InputOrientation::Left;
    Open(scene, WithoutTutorial, [&] { game->timer->mainDuration = std::chrono::seconds(45); });
    ASSERT_TRUE(WaitForDisk());
    Catch(false);
    int caught = 0;
    for (; WaitForDisk(); ++caught) {
      EXPECT_TRUE(the<RezivurArazideAudio>().flightAmbience->isPlaying());
      Catch(true);
    }
    const auto stats = Finish();
    EXPECT_GT(caught, 2);
    EXPECT_EQ(std::pair(stats.totalCorrectCount, stats.totalErrorCount), std::pair(caught, 1));
  }
}

TEST_F(RezivurArazideTest, ReadingPaysInRezivurArazide) {
  const auto catchFirst = [&] {
    Hold();
    RunUntil([&] { return isOver() || !InView().empty(); });
    if (!isOver()) AimAt(InView().back());
    LetGo();
  };
  const auto isGlowing = [&] { return As<Balloon>(targets().targets().back())->isGlowing; };
  ExpectThatReadingPays("RezivurArazide", {.reader = [&] { Catch(true); },
                                           .stubborn = catchFirst,
                                           .guesser = [&] { Catch(Random::Range(0, 3) == 0); },
                                           .follower = [&] { Catch(isGlowing()); },
                                           .waitForTurn = [&] { return WaitForDisk(); }});
}

TEST_F(RezivurArazideTest, ABeginnersWordsGrowStayUprightAndApartAndLastLongEnough) {
  Open("RezivurArazide");
  WaitForDisk();
  Hold();
  AimAt(Mark::OnCanvas({500, 250}));
  std::map<Balloon*, std::vector<float>> widths;
  for (float time = 0; time < 13.5f; time += .1f) {
    Run(.1f);
    for (const Ref<Balloon>& balloon : InView()) {
      widths[balloon.Get()].push_back(BandOf(balloon).Width());
      ASSERT_NEAR(Mark(balloon).angle(), 0, .2f);
      for (const Ref<Balloon>& other : InView()) {
        ASSERT_TRUE(other == balloon || !BandOf(other).Overlaps(BandOf(balloon)));
      }
    }
  }
  EXPECT_EQ(widths.size(), 3u);
  for (const auto& [balloon, seen] : widths) {
    EXPECT_GT(seen.size() * .1f, 7);
    EXPECT_GT(seen.front(), 1.6f);
    EXPECT_GT(seen.back(), 1.5f * seen.front());
  }
}

TEST_F(RezivurArazideTest, AtFunAPictureStaysInViewForASlowChildWhoIsAlwaysRight) {
  Open("FunRezivurArazide");
  WaitForDisk();
  the<MinigameAdaptiveness>().adaptiveness(1);
  Hold();
  ASSERT_TRUE(RunUntil([&] { return !InView().empty(); }));
  const Ref<Balloon> balloon = InView().front();
  float seconds = 0;
  for (; Contains(InView(), balloon); seconds += .1f) Run(.1f);
  EXPECT_GT(seconds, 6);
}

TEST_F(RezivurArazideTest, BalloonsComeAndTheViewFollowsTheRingOnlyWhileTheDiskIsHeld) {
  Open("RezivurArazide");
  WaitForDisk();
  const SceneObject& camera = data().cockpitView->renderCamera->object();
  EXPECT_TRUE(RunUntil(IsHandShown, 4)) << "It shows the way out of an empty sky";
  EXPECT_TRUE(InView().empty());

  Hold();
  EXPECT_EQ(InView().size(), 1u) << "It can be hit as soon as it is seen";
  AimAt(Mark::OnCanvas({-700, 0}));
  Run(1.2f);
  EXPECT_LT(camera.forward().x, -.015f);

  game->flow->gamePause->Push();
  Run(.2f);
  finger.Release();
  game->flow->gamePause->PopUntilRemoved();
  Run(4);
  EXPECT_EQ(InView().size(), 1u);
  EXPECT_NEAR(camera.forward().x, 0, .003f);
}

TEST_F(RezivurArazideTest, WhoLetsGoWithoutASlideHasOnlyLooked) {
  Open("RezivurArazide");
  WaitForDisk();
  Hold();
  RunUntil([&] { return !InView().empty(); });
  const auto ring = the<MinigameInputLollipopUI>().orientationLookup[hand];
  const Ref<Balloon> balloon = InView().front();
  data().targetConveyor->Remove(balloon->Get<ConveyorObject>());
  const auto isInRing = [&] {
    balloon->object().position(View::Current().Behind(ring->reticleWorldPosition().xy(), 14));
    return !ring->hits().empty() && IsSaid("rezivurarazide.slide.1");
  };
  EXPECT_TRUE(RunUntil(isInRing));
  LetGo();
  const auto stats = Finish();
  EXPECT_EQ(stats.totalCorrectCount + stats.totalErrorCount, 0);
}

TEST_F(RezivurArazideTest, ANearMissIsNoErrorAndTheSecondErrorMakesTheRightOneGlow) {
  Open("RezivurArazide");
  int errors = 0;
  the<MinigameLifecycle>().onErrorEvent += [&] { ++errors; };
  WaitForDisk();
  const MinigameTargets::Targets round = targets().allTargets();
  Hold();
  AimAt(Mark(WaitFor(true)).Shifted({0, -170}));
  LetGo();
  WaitForDisk();
  EXPECT_EQ(errors, 0);

  for (const bool glows : {false, true}) {
    Shoot(Mark::OnCanvas({0, -400}));
    WaitForDisk();
    EXPECT_EQ(As<Balloon>(round[0])->isGlowing, glows);
  }
  EXPECT_EQ(errors, 2);
  EXPECT_EQ(targets().allTargets(), round);
}

TEST_F(RezivurArazideTest, TheBalloonInTheMiddleOfTheRingIsCaughtThoughANearerOneBrushesIt) {
  Open("RezivurArazide");
  WaitForDisk();
  Hold();
  RunUntil([&] { return InView().size() == 3; });
  for (const Ref<Balloon>& balloon : InView()) {
    data().targetConveyor->Remove(balloon->Get<ConveyorObject>());
    balloon->object().position(balloon->isRightTarget ? Vec3{0, 2, 14} : Vec3{2.2f, 1.6f, 8});
  }
  const Ref<GameTarget> right = targets().targets().front();
  AimAt(right);
  ASSERT_GT(the<MinigameInputLollipopUI>().orientationLookup[hand]->hits().size(), 1u);
  LetGo();
  EXPECT_EQ(the<RezivurArazideGameLogic>().hitTarget(), right);
}

TEST_F(RezivurArazideTest, TheLevelsBringCrossingWaysAndCloudsAndSkillBringsSpeed) {
  for (const int level : {0, 1, 2}) {
    SCOPED_TRACE(level);
    OpenAt("RezivurArazide", level);
    WaitForDisk();
    the<MinigameAdaptiveness>().adaptiveness(1);
    std::set<std::tuple<float, float>> ways;
    data().targetConveyor->onConveyorObjectSetup +=
        [&](Ref<ConveyorObject> rider) { ways.emplace(rider->startPoint.x, rider->endPoint.x); };
    Hold();
    Run(45);
    EXPECT_EQ(ways.size() > 4, level > 0);
    EXPECT_EQ(data().cloudsConveyors[0]->isActiveAndEnabled(), level == 2);
    EXPECT_NEAR(data().hillsConveyors[0]->speedFactor(), level > 0 ? 1.7f : 1, .01f);
    EXPECT_GT(AudioChannel::GetSFXAudioSource(RezivurArazideAudio::ambienceLayer)->pitch(), 1);
    finger.Release();
  }
}

TEST_F(RezivurArazideTest, TheTutorialTalksThroughTheHoldGoesOnAfterAMissAndLeavesNoBalloonBehind) {
  for (const std::string scene : {"RezivurArazide", "FunRezivurArazide"}) {
    SCOPED_TRACE(scene);
    Open(scene, WithTutorial);
    EXPECT_TRUE(RunUntil(IsHandShown));
    EXPECT_FALSE(disk().IsInteractable());
    const Ref<GameTarget> demonstrated = WaitForDemonstration();
    EXPECT_TRUE(demonstrated && demonstrated->isRightTarget);
    WaitForDisk();
    Hold();
    EXPECT_TRUE(RunUntil([&] { return IsSaid("rezivurarazide.instructions.4"); }));
    EXPECT_FALSE(RunUntil(IsHandShown, 25)) << "A child who holds the disk isn't idle";
    AimAt(WaitFor(false));
    LetGo();
    ASSERT_TRUE(WaitForDisk());
    Catch(true);
    EXPECT_TRUE(WaitForTutorialEnd());
    EXPECT_TRUE(targets().allTargets().empty());
  }
}

TEST_F(RezivurArazideTest, NoOrderOfTapsAndPausesStopsTheGame) {
  for (const std::string scene : {"RezivurArazide", "FunRezivurArazide"}) {
    SCOPED_TRACE(scene);
    OpenAt(scene, MinigameComplexity::Crazy, WithTutorial);
    PlayWildly(25, scene.size());
    hand = the<MinigameInputDiskUI>().orientation();  // a wild tap may have chosen one
    for (int tries = 0; tries < 3 && game->info->isOnboardingDue() && WaitForDisk(); ++tries) Catch(true);
    ASSERT_TRUE(RunUntil([&] { return !game->info->isOnboardingDue(); }));
    game->flow->onBoardingEnd->Next();
    Run(.1f);
    for (unsigned seed = 0; seed < 6 && WaitForDisk(); ++seed) {
      Hold();
      if (const Ref<Balloon> balloon = WaitFor(seed % 2)) AimAt(balloon);
      finger.Release();
      PlayWildly(3, seed);
    }
    Finish();
  }
}

}  // namespace Tandrel::RezivurArazide
