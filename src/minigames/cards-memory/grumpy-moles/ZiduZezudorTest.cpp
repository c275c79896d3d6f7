#include "engine/drawing/View.h"
#include "engine/physics/Collider.h"
#include "engine/test/Finger.h"
#include "engine/ui/Label.h"
#include "literacy/curriculum/LessonStep.h"
#include "minigame/test/MinigameTest.h"
#include "minigames/cards-memory/grumpy-moles/ZiduZezudorControllers.h"

namespace Tandrel::ZiduZezudor {

class ZiduZezudorTest : public MinigameTest {
 protected:
  const std::vector<Ref<ZiduZezudorMole>>& moles() { return the<ZiduZezudorGameLogic>().moles(); }
  const std::vector<Ref<ZiduZezudorBurrow>>& burrows() { return the<ZiduZezudorBurrows>().burrows(); }
  int score() { return the<MinigameScorer>().totalScore(); }
  int errors() { return the<MinigameCorrectnessCounter>().totalErrorEventCount(); }

  void Start(int level, bool isRightHanded = true, Tutorial tutorial = WithoutTutorial) {
    OpenAt("ZiduZezudor", level, tutorial, [=, this] {
      MinigameVariables::isRightHanded->value(isRightHanded);
      the<MinigameAutoQuickHelpProcess>().SetActive(false);
    });
    Run(.05f);
  }

  /// Holds the disk, brings the ring there and lets go.
  void StrikeAt(Vec3 place) {
    Finger finger;
    finger.Press(*the<MinigameInputDiskUI>().orientatedInput());
    Run(.2f);
    const LollipopUI& lollipop = *the<MinigameInputLollipopUI>().orientatedInput();
    const Vec2 touch = (place + lollipop.object().position() - lollipop.reticleWorldPosition()).xy();
    EXPECT_TRUE(View::Current().area().Contains(touch)) << "No finger gets there";
    finger.MoveTo(touch);
    finger.Release();
  }
  void Strike(const ZiduZezudorMole& mole) { StrikeAt(mole.object().position()); }

  /// Spawns one angry or happy mole. It can't be struck until it has come up.
  Ref<ZiduZezudorMole> Bring(bool isAngry) {
    const auto mole = the<ZiduZezudorGameLogic>().SpawnMole(*the<ZiduZezudorBurrows>().GetVacantBurrow());
    mole->Get<GameTarget>()->isRightTarget = isAngry;
    return mole;
  }
  void BringAndStrike(bool isAngry) {
    const Ref<ZiduZezudorMole> mole = Bring(isAngry);
    Run(.6f);
    Strike(*mole);
  }
  void OpenEmptyField() {
    Start(MinigameComplexity::Fun);
    the<ZiduZezudorGameLogic>().StopSpawningRoutine();
    the<ZiduZezudorGameLogic>().SetupGame(MinigameComplexity::Fun);
  }
};

TEST_F(ZiduZezudorTest, EachLevelIsPlayedToItsFinale) {
  const std::tuple<int, bool, size_t> cases[] = {{0, true, 6}, {1, false, 9}, {2, true, 12}};
  for (const auto& [level, isRightHanded, burrowCount] : cases) {
    SCOPED_TRACE(level);
    Start(level, isRightHanded);
    ASSERT_EQ(burrows().size(), burrowCount);
    EXPECT_EQ(the<MinigameInputDiskUI>().orientatedInput()->object().position().x > 0, isRightHanded);
    game->timer->Set(20);
    int strikes = 0;
    while (game->timer->timeSeconds() > 1) {
      for (const Ref<ZiduZezudorMole>& mole : std::vector(moles())) {
        if (!mole || !mole->isAngry() || !mole->Get<Collider>()->enabled()) continue;
        Strike(*mole);
        ++strikes;
        break;
      }
      Run(.1f);
    }
    EXPECT_GT(strikes, 0);
    EXPECT_EQ(score(), strikes);
    EXPECT_EQ(errors(), 0);

    ASSERT_TRUE(RunUntil([&] { return the<ZiduZezudorAudio>().gameEnd->isPlaying(); }));
    EXPECT_TRUE(game->flow->gameEnd->isCurrent());
    EXPECT_EQ(moles().size(), burrowCount);
    EXPECT_EQ(Finish().totalCorrectCount, strikes);
  }
}

TEST_F(ZiduZezudorTest, StrikingAHappyMoleAndMissingAnAngryOneAreErrors) {
  OpenEmptyField();
  StrikeAt({0, 0});
  Bring(false);
  ASSERT_TRUE(RunUntil([&] { return moles().empty(); }));
  EXPECT_EQ(errors(), 0);

  BringAndStrike(false);
  EXPECT_EQ(errors(), 1);
  the<Club>().CheckHits(Bring(true)->object().position());  // too early
  ASSERT_TRUE(RunUntil([&] { return moles().empty(); }));
  EXPECT_EQ(errors(), 2);
  EXPECT_EQ(score(), 0);
}

TEST_F(ZiduZezudorTest, HelpComesOnlyToAChildWhoLeavesAngryMolesAlone) {
  OpenEmptyField();
  bool isStuck = false;
  the<MinigameInputStruggleDetector>().onNoInput += [&] { isStuck = true; };
  for (int i = 0; i < 4; ++i) {
    Bring(false);
    Run(4);
  }
  EXPECT_FALSE(isStuck);
  Bring(true)->shouldStayUp = true;
  Run(6);
  Bring(false);
  Run(5);
  EXPECT_TRUE(isStuck);
}

TEST_F(ZiduZezudorTest, APokedMoleBringsTheHandAndAFingerSlidOntoItStrikes) {
  OpenEmptyField();
  Run(4);
  const Ref<ZiduZezudorMole> mole = Bring(true);
  Run(.6f);
  Finger finger;
  finger.Press(*mole);
  finger.Release();
  EXPECT_EQ(score(), 0);
  EXPECT_TRUE(the<MinigameHandUI>().isShown());
  EXPECT_TRUE(the<ZiduZezudorAudio>().onboardingTimeoutInstruction->isPlaying());

  finger.Press(*the<MinigameInputDiskUI>().orientatedInput());
  Run(.2f);
  EXPECT_FALSE(the<MinigameHandUI>().isShown());
  finger.MoveTo(mole->object().position().xy());
  mole->shouldStayUp = true;
  EXPECT_TRUE(RunUntil([] { return IsSaid("aiming.letgo.1"); }, 12));
  finger.Release();
  EXPECT_EQ(score(), 1);
}

TEST_F(ZiduZezudorTest, APauseTakesTheMalletAwayAndTheSpeakerSaysWhatToDo) {
  OpenEmptyField();
  const Ref<ZiduZezudorMole> mole = Bring(true);
  Run(.6f);
  Finger finger;
  finger.Press(*the<MinigameInputDiskUI>().orientatedInput());
  Run(.2f);
  finger.MoveTo(mole->object().position().xy());
  game->flow->gamePause->Push();
  Run(.1f);
  EXPECT_LT(the<Club>().object().position().y, -100);
  finger.Release();
  game->flow->gamePause->PopUntilRemoved();
  Run(.1f);
  EXPECT_EQ(score(), 0);

  ASSERT_TRUE(RunUntil([&] { return !the<ZiduZezudorAudio>().prompt->isPlaying(); }));
  Run(.2f);
  Press("speaker");
  EXPECT_TRUE(RunUntil([&] { return the<ZiduZezudorAudio>().prompt->isPlaying(); }, 1));
}

TEST_F(ZiduZezudorTest, ASinkingMoleCanBeStruckOnceAndFreesItsBurrow) {
  OpenEmptyField();
  const Ref<ZiduZezudorMole> mole = Bring(true);
  Run(.6f);
  mole->PopIn();
  Run(.2f);
  for (int i = 0; i < 2; ++i) the<Club>().CheckHits(mole->object().position());
  ASSERT_TRUE(RunUntil([&] { return !mole; }, 2));
  EXPECT_EQ(score(), 1);
  EXPECT_EQ(errors(), 0);
  for (const Ref<ZiduZezudorBurrow>& burrow : burrows()) EXPECT_FALSE(burrow->isOccupied());
}

TEST_F(ZiduZezudorTest, ThreeInARowWinBackHalfTheirTimeWithoutThePauses) {
  OpenEmptyField();
  for (const bool isAngry : {true, true, false}) BringAndStrike(isAngry);
  const float start = game->timer->timeSeconds();
  BringAndStrike(true);
  game->flow->gamePause->Push();
  Run(5);
  game->flow->gamePause->PopUntilRemoved();
  Run(.3f);
  BringAndStrike(true);

  const Ref<ZiduZezudorMole> third = Bring(true);
  Run(.6f);
  const float before = game->timer->timeSeconds();
  the<Club>().CheckHits(third->object().position());
  EXPECT_NEAR(game->timer->timeSeconds() - before, (start - before) / 2, .05f);
  EXPECT_EQ(the<ZiduZezudorHotStreak>().streakCount(), 0);
}

TEST_F(ZiduZezudorTest, MolesComeFasterAsTheChildGetsBetter) {
  for (const auto [adaptiveness, period] : {std::pair{0.f, 3.f}, {1.f, 1.5f}}) {
    Start(MinigameComplexity::Fun);
    the<MinigameAdaptiveness>().adaptiveness(adaptiveness);
    the<ZiduZezudorGameLogic>().StartSpawningRoutine();
    Run(period - .1f);
    const Ref<ZiduZezudorMole> latest = moles().back();
    Run(.2f);
    EXPECT_NE(moles().back(), latest);
    EXPECT_FLOAT_EQ(latest->popInPopOutDurationSeconds, period / 6);
  }
}

TEST_F(ZiduZezudorTest, TheTutorialsMoleWaitsAndTheChosenLevelFollows) {
  Start(MinigameComplexity::Tricky, false, WithTutorial);
  const auto isOpen = [&] { return the<MinigameInputDiskUI>().canvasGroup()->interactable(); };
  EXPECT_EQ(burrows().size(), 6);
  EXPECT_FALSE(isOpen());
  ASSERT_TRUE(RunUntil(isOpen));
  StrikeAt({-5, -1});
  ASSERT_TRUE(RunUntil([&] { return the<ZiduZezudorAudio>().onboardingTimeoutInstruction->isPlaying(); }));
  ASSERT_TRUE(RunUntil(isOpen));
  ASSERT_EQ(moles().size(), 1);
  Strike(*moles().front());

  ASSERT_TRUE(WaitForTutorialEnd());
  game->flow->onBoardingEnd->Next();
  ASSERT_TRUE(RunUntil([&] { return game->flow->gameAwake->isCurrent(); }));
  the<ZiduZezudorGameLogic>().onMolePoked(*Bring(true));  // in this one frame no disk is chosen yet
  ASSERT_TRUE(RunUntil([&] { return burrows().size() == 9; }));
  EXPECT_TRUE(As<ProbabilitySpawner>(the<MinigameTargets>().spawner)) << "Happy moles come too";
}

TEST_F(ZiduZezudorTest, WildPlayStopsNeitherTheTutorialNorTheGame) {
  Start(MinigameComplexity::Crazy, true, WithTutorial);
  PlayWildly(25, 1);
  ASSERT_TRUE(RunUntil([&] { return !moles().empty(); }));
  Run(.6f);
  the<Club>().CheckHits(moles().front()->object().position());
  PlayWildly(60, 2);
  Finish();
}

TEST_F(ZiduZezudorTest, LeftAloneInALessonItEndsItsStep) {
  OpenInLesson("ZiduZezudor", TandrelDatabase::NonLiteracyMinigameLessonStep{});
  EXPECT_EQ(Finish().totalCorrectCount, 0);
  EXPECT_EQ(stepsEnded, 1);
}

TEST_F(ZiduZezudorTest, TheTuningScreensShowChancesAndTheBoost) {
  Open("ZiduZezudorTuning");
  the<MinigameAdaptiveness>().adaptiveness(.6f);
  Run(2);
  const float before = game->timer->timeSeconds();
  for (int i = 0; i < 3; ++i) Press("Hit angry mole");
  Run(.05f);

  std::string shown;
  for (const Ref<Label>& label : game->GetAllBelow<Label>()) shown += label->text() + "|";
  EXPECT_NE(shown.find("Happy Mole: 30%\nAngry Moles: 70%"), shown.npos) << shown;
  const std::string boost = "Time After Boost: ";
  ASSERT_NE(shown.find(boost), shown.npos) << shown;
  EXPECT_GT(std::stof(shown.substr(shown.find(boost) + boost.size())), before);
}

TEST(SpawnChanceLerpTest, RunsThroughItsFourValues) {
  const std::pair<float, float> cases[] = {{0, .2f},   {.25f, .3f}, {.5f, .4f}, {.6f, .45f},
                                           {.7f, .5f}, {.85f, .7f}, {1, .9f},   {1.2f, .9f}};
  for (const auto& [factor, expected] : cases) {
    SpawnChanceLerp chance(.2f, .9f, factor);
    chance.mid = .4f;
    chance.secondMid = .5f;
    EXPECT_NEAR(chance.value(), expected, 1e-5) << factor;
  }
}

}  // namespace Tandrel::ZiduZezudor
