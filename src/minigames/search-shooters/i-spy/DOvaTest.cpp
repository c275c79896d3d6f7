#include "engine/data/Format.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/View.h"
#include "literacy/curriculum/LessonStep.h"
#include "literacy/words/Words.h"
#include "minigames/search-shooters/aiming/test/AimingTest.h"
#include "minigames/search-shooters/i-spy/DOvaControllers.h"
#include "minigames/search-shooters/i-spy/DOvaMagnifier.h"
#include "minigames/search-shooters/i-spy/Stopwatch.h"

namespace Tandrel::DOva {

class DOvaTest : public Aiming::AimingTest {
 protected:
  void OpenWithSkill(float skill, const std::function<void()>& setUp = {}) {
    Open("FunDOva", WithoutTutorial, [&] {
      MinigameVariables::gamingAdaptiveness->value(skill);
      if (setUp) setUp();
    });
  }

  DOvaMinigameData& data() const { return the<DOvaMinigameData>(); }
  const Ref<DOvaGameTarget>& asked() const { return data().currentTarget; }
  int score() const { return the<MinigameScorer>().totalScore(); }

  DOvaGameTargets Shown() const {
    DOvaGameTargets shown = game->GetAllBelow<DOvaGameTarget>();
    std::erase_if(shown, [](const Ref<DOvaGameTarget>& target) { return !target->isActiveAndEnabled(); });
    return shown;
  }

  int DifficultyOf(const Ref<DOvaGameTarget>& target) const {
    int difficulty = 0;
    for (const Ref<DOvaView>& view : data().environment->views) difficulty += view->DifficultyOf(target);
    return difficulty;
  }

  /// Leaves each view only its first targets, which are of difficulties 1, 6, 1, 8 and so on.
  void KeepTargets(size_t count) {
    for (const Ref<DOvaView>& view : data().environment->views) view->viewTargets.resize(count);
  }
};

TEST_F(DOvaTest, FindsScoreTheirDifficultyAndEachViewComesOnceUntilTheClockEndsTheGame) {
  OpenWithSkill(.5f, [&] { data().subRoundsCount = 3; });
  std::vector<float> cameraPlaces;
  the<DOvaGameLogic>().onRoundSetUp += [&] { cameraPlaces.push_back(Camera::main()->object().position().x); };
  int finds = 0, points = 0;
  while (WaitForTask()) {
    const Ref<DOvaGameTarget> target = asked();
    ASSERT_TRUE(target->gameElement()->audio);
    ASSERT_EQ(data().currentRoundsTargetNumber, finds % 3 + 1);
    const auto counts = [](const Ref<DOvaGameTarget>& each) { return each->isRightTarget; };
    ASSERT_EQ(std::ranges::count_if(Shown(), counts), 1) << "What was found earlier counts again";
    Shoot(target);
    if (game->timer->isCompleted() && score() == points) break;
    ++finds;
    ASSERT_EQ(score(), points += DifficultyOf(target));
    Run(.4f);
    EXPECT_FALSE(target->isActiveAndEnabled()) << "The chameleon leaves it there";
  }
  ASSERT_GT(cameraPlaces.size(), 3u);
  EXPECT_EQ(std::set(cameraPlaces.begin(), cameraPlaces.begin() + 3).size(), 3u);
  const auto stats = Finish();
  EXPECT_EQ(stats.totalCorrectCount, finds);
  EXPECT_EQ(stats.totalErrorCount, 0);
}

TEST_F(DOvaTest, AMissTellsWarmOrColdAndTheTargetThatTheHandShowsIsWorthOnePoint) {
  OpenWithSkill(1);
  ASSERT_TRUE(WaitForTask());
  const Ref<DOvaGameTarget> target = asked();
  for (const Ref<DOvaGameTarget>& other : Shown()) other->SetActive(other == target);
  const Ref<DOvaGameTarget> decoy = data().environment->Add<DOvaGameTarget>("cat", .5f);
  decoy->gameElement(target->gameElement());

  struct Miss {
    float distance;
    bool isOnDecoy;
    const char* voice;
  };
  for (const auto& [distance, isOnDecoy, voice] : {Miss{1.9f, false, "dova.warm.1"},
                                                   {2.1f, false, "dova.cold.1"},
                                                   {1.9f, true, "dova.warm-decoy.1"},
                                                   {2.1f, true, "dova.cold-decoy.1"}}) {
    SCOPED_TRACE(voice);
    const Vec2 place = *View::Current().Flatten(target->object().position()) + Vec2{0, distance};
    decoy->SetActive(isOnDecoy);
    decoy->object().position(View::Current().Behind(place, 8));
    Shoot(Mark::OnCanvas(place * canvasUnitsPerFieldUnit));
    EXPECT_TRUE(IsSaid(voice));
    EXPECT_TRUE(IsHandShown());
    ASSERT_TRUE(WaitForTask());
    EXPECT_EQ(asked(), target);
  }

  // A decoy before the target doesn't spoil the find, and a second search during the praise counts nothing.
  decoy->object().position(View::Current().Behind(*View::Current().Flatten(target->object().position()), 8));
  Shoot(target);
  the<MinigameSpyglass>().value()->onTargetSearch({{}, {target->object()}});
  EXPECT_EQ(score(), 1);
  const auto stats = Finish();
  EXPECT_EQ(stats.totalCorrectCount, 0);
}

TEST_F(DOvaTest, ARoundHoldsTheTargetsThatSuitTheSkill) {
  struct Case {
    float skill;
    int easiest, hardest;
  };
  for (const auto& [skill, easiest, hardest] : {Case{0, 1, 2}, {.25f, 1, 4}, {.5f, 3, 7}, {1, 8, 10}}) {
    SCOPED_TRACE(skill);
    OpenWithSkill(skill);
    ASSERT_TRUE(WaitForTask());
    std::set<int> difficulties;
    for (const Ref<DOvaGameTarget>& target : Shown()) difficulties.insert(DifficultyOf(target));
    EXPECT_EQ(*difficulties.begin(), easiest);
    EXPECT_EQ(*difficulties.rbegin(), hardest);
  }
}

TEST_F(DOvaTest, ARoundLeavesItsLastTwoTargetsAndHoldsTwelveAtMost) {
  for (const auto& [targets, asks] : {std::pair(1, 1), {5, 3}, {20, 10}}) {
    SCOPED_TRACE(targets);
    OpenWithSkill(0, [&] {
      KeepTargets(targets);
      for (const Ref<DOvaView>& view : data().environment->views) {
        for (DOvaView::RatedTarget& rated : view->viewTargets) rated.difficulty = 1;
      }
      data().subRoundsCount = 10;
    });
    ASSERT_TRUE(WaitForTask());
    EXPECT_EQ(int(Shown().size()), std::min(targets, 12));
    int finds = 0;
    do {
      Shoot(asked());
      ++finds;
    } while (WaitForTask() && data().currentRoundsTargetNumber > 1);
    EXPECT_EQ(finds, asks);
  }
}

TEST_F(DOvaTest, OnlyAQuickFindMakesTheGameHarderAndASlowOneMakesItEasier) {
  for (const auto& [seconds, asksAgain, direction] :
       {std::tuple(4.f, false, 1), {6.f, false, 0}, {9.f, false, -1}, {9.f, true, -1}}) {
    SCOPED_TRACE(Format("{0}, {1}", seconds, asksAgain));
    OpenWithSkill(0);
    ASSERT_TRUE(WaitForTask());
    constexpr float before = .5f;
    the<MinigameAdaptiveness>().adaptiveness(before);
    Run(seconds);
    if (asksAgain) Press("speaker");
    ASSERT_TRUE(WaitForTask());
    Shoot(asked());
    const float after = the<MinigameAdaptiveness>().adaptiveness();
    EXPECT_EQ((after > before) - (after < before), direction);
  }
}

TEST_F(DOvaTest, EveryTargetHasItsWordAndLiesClearOfTheOthersWithinReachOfBothHands) {
  OpenWithSkill(0);
  for (const Ref<DOvaView>& view : data().environment->views) {
    Camera::main()->object().PlaceLike(view->object());
    const auto areaOf = [](const Ref<DOvaGameTarget>& target) {
      const Mark sprite = target->spriteRenderer();
      return Rect::Around(*sprite.place(), Vec2{1, 1} * sprite.size().y);
    };
    for (const auto& [target, difficulty] : view->viewTargets) {
      target->gameElement(MakeGameElement({.image = PictureOf(Words()[target->gameWordKey])}));
      target->Refresh();
    }
    for (const auto& [target, difficulty] : view->viewTargets) {
      const Rect area = areaOf(target);
      SCOPED_TRACE(Format("{0} of difficulty {1} at {2}, {3}", target->gameWordKey, difficulty,
                          area.Centre().x, area.Centre().y));
      EXPECT_TRUE(VoiceOf(Words()[target->gameWordKey]));
      EXPECT_GT(area.Height(), 55);
      EXPECT_TRUE(std::abs(area.Centre().x) < 740 && area.Centre().y > -300 && area.Centre().y < 360);
      EXPECT_FALSE(std::abs(area.Centre().x) > 560 && area.min.y < -210) << "It lies under a disk";
      for (const auto& [other, otherDifficulty] : view->viewTargets) {
        if (other == target || std::abs(otherDifficulty - difficulty) > 4) continue;
        EXPECT_GT(Length(areaOf(other).Centre() - area.Centre()),
                  .4f * (area.Height() + areaOf(other).Height()));
      }
    }
  }
}

TEST_F(DOvaTest, ARoomWithNothingForTheSkillOffersOtherTargetsAndOneWithoutWordsIsLeft) {
  OpenWithSkill(1, [&] { KeepTargets(1); });
  ASSERT_TRUE(WaitForTask());
  EXPECT_EQ(DifficultyOf(asked()), 1);

  OpenWithSkill(0, [&] { the<DOvaTargetPopulator>().masterSource = {}; });
  EXPECT_TRUE(RunUntil([&] { return isOver(); }));
  EXPECT_EQ(TakeErrors(), 1);
}

TEST_F(DOvaTest, TheViewChangesBehindClosedDoorsThatWaitUntilTheyMayOpen) {
  OpenWithSkill(0, [&] { data().subRoundsCount = 1; });
  ASSERT_TRUE(WaitForTask());
  DOvaDoorTransitionController& doors = the<DOvaDoorTransitionController>();
  const Ref<SkeletonAnimation> door = doors.GetBelow<SkeletonAnimation>();
  const Vec3 viewBefore = Camera::main()->object().position();
  doors.shouldOpenImmediately = false;
  Shoot(asked());
  ASSERT_TRUE(RunUntil([&] { return Camera::main()->object().position() != viewBefore; }));
  EXPECT_EQ(door->animation(), "closed");
  Run(8);
  EXPECT_EQ(door->animation(), "closed");
  EXPECT_FALSE(disk().IsInteractable());
  doors.shouldOpenImmediately = true;
  EXPECT_TRUE(WaitForTask());
  EXPECT_EQ(door->animation(), "opening");

  SkeletonUIController& controller = *doors.GetBelow<SkeletonUIController>();
  controller.defaultAnimation = "closed";
  controller.shouldRevertToDefault = true;
  controller.SetAnimation("opening");
  EXPECT_TRUE(RunUntil([&] { return door->animation() == "closed"; }, 5));
}

TEST_F(DOvaTest, TheGlassMagnifiesWhatItIsHeldStillOverInEitherHand) {
  for (const InputOrientation side : {InputOrientation::Left, InputOrientation::Right}) {
    hand = side;
    OpenWithSkill(0);
    ASSERT_TRUE(WaitForTask());
    const auto magnifier = the<MinigameInputLollipopUI>().orientationLookup[hand]->GetBelow<DOvaMagnifier>();
    const PerspectiveCamera& camera = *magnifier->image->camera;
    EXPECT_FALSE(magnifier->image->enabled());
    Hold();
    AimAt(asked());
    Run(.5f);
    EXPECT_TRUE(magnifier->image->enabled());
    EXPECT_EQ(camera.fieldOfView, magnifier->zoomedFOV);
    EXPECT_LT(Length(*camera.PerspectiveOn(1).Flatten(asked()->object().position())), .1f);
    finger.MoveTo({0, -5});
    app.Frame();
    EXPECT_FALSE(magnifier->image->enabled());
    finger.Release();
  }
}

TEST_F(DOvaTest, NoOrderOfTapsAndPausesStopsTheGame) {
  OpenWithSkill(.3f, [&] { data().subRoundsCount = 2; });
  PlayWildly(3, 99);
  for (unsigned seed = 0; seed < 10 && WaitForTask(); ++seed) {
    Shoot(seed % 3 ? Mark(asked()) : Mark::OnCanvas({0, 450}));
    if (seed % 2 && !isOver()) game->flow->roundPrompt->Push();
    PlayWildly(3, seed);
  }
  Finish();
}

TEST_F(DOvaTest, InALessonItEndsItsStepAlsoWhenTimeRunsOutBehindTheDoors) {
  OpenInLesson("FunDOva", TandrelDatabase::NonLiteracyMinigameLessonStep{
                              TandrelDatabase::NonLiteracyMinigameSelection::FunDOva});
  data().subRoundsCount = 1;
  ASSERT_TRUE(WaitForTask());
  Shoot(asked());
  ASSERT_TRUE(RunUntil([&] { return game->flow->roundSetup->isOnStack(); }));
  game->timer->gracePeriodDuration = std::chrono::seconds(1);
  game->timer->Set(0);
  EXPECT_FALSE(WaitForTask());
  EXPECT_EQ(Finish().totalCorrectCount, 1);
  EXPECT_EQ(stepsEnded, 1);
}

TEST_F(DOvaTest, AFindInTheFrameInWhichTimeRunsOutLetsTheGameEnd) {
  OpenWithSkill(0);
  ASSERT_TRUE(WaitForTask());
  the<DOvaMinigameController>().CorrectEvent();
  game->timer->onTimeout();
  EXPECT_TRUE(RunUntil([&] { return isOver(); }));
}

TEST_F(DOvaTest, TheCoverTellsOfTheEndOfAFadeOnce) {
  Play([](Scene& scene) { scene.Add<Canvas>()->Fill().Add<MinigameSimpleFadeTransition>(); });
  const Ref<MinigameSimpleFadeTransition> cover = FindAny<MinigameSimpleFadeTransition>();
  int fades = 0;
  cover->FadeIn(1, [&] { ++fades; });
  Run(.9f);
  EXPECT_EQ(cover->canvasGroup()->alpha, 0);
  Run(1);
  EXPECT_EQ(cover->canvasGroup()->alpha, 1);
  cover->FadeOut([&] { ++fades; });
  Run(1);
  EXPECT_FALSE(cover->canvasGroup()->blocksRaycasts);
  cover->FadeIn();
  Run(1);
  EXPECT_EQ(fades, 2);
}

TEST_F(DOvaTest, TheStopwatchCountsOnlyWhileItRuns) {
  Play([](Scene& scene) { scene.Add<Stopwatch>(); });
  const Ref<Stopwatch> stopwatch = FindAny<Stopwatch>();
  Run(1);
  stopwatch->Run();
  Run(2);
  stopwatch->Stop();
  Run(1);
  EXPECT_NEAR(stopwatch->elapsedSeconds(), 2, .05f);
}

}  // namespace Tandrel::DOva
