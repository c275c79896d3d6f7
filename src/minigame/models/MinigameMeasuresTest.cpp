#include "engine/test/Finger.h"
#include "engine/test/TestApp.h"
#include "minigame/models/MinigameAdaptiveness.h"
#include "minigame/models/MinigameCorrectnessCounter.h"
#include "minigame/models/MinigameFastCorrectReading.h"
#include "minigame/models/MinigameFlow.h"
#include "minigame/models/MinigameInfo.h"
#include "minigame/models/MinigameInputStruggleDetector.h"
#include "minigame/models/MinigameLifecycle.h"
#include "minigame/models/MinigameLives.h"
#include "minigame/models/MinigameOpinions.h"
#include "minigame/models/MinigameScorer.h"
#include "minigame/models/MinigameTimekeeper.h"
#include "minigame/models/MinigameTimerWithGracePeriod.h"
#include "minigame/ui/input/MinigameInputUI.h"
#include "progress/MinigameVariables.h"

namespace Tandrel {

using namespace MinigameVariables;

/// A game without rules or screens: the test moves its flow and gives its answers.
class MinigameMeasuresTest : public TestApp {
 protected:
  MinigameMeasuresTest() { isOnboardingFinished->value(true); }

  void Start() {
    Play([](Scene& scene) {
      const auto game = scene.Add<MinigameBehaviour>();
      game->Add<MinigameInfo>();
      game->Add<MinigameFlow>();
      game->Add<MinigameLifecycle>();
      game->Add<MinigameTimerWithGracePeriod>();
      game->Add<MinigameTimekeeper>();
      game->Add<MinigameCorrectnessCounter>();
      game->Add<MinigameScorer>();
      game->Add<MinigameFastCorrectReading>();
      game->Add<MinigameFeedback>();
      // added first, so it hears of the game's start while the tutorial's adaptiveness of 0 is still set
      game->Add<MinigameGamingAdaptivenessDriver>();
      game->Add<MinigameLiteracyAdaptivenessDriver>();
      game->Add<MinigameAdaptiveness>();
      game->Add<MinigameInputStruggleDetector>();
    });
    flow = FindAny<MinigameFlow>();
    lifecycle = FindAny<MinigameLifecycle>();
    timer = FindAny<MinigameTimerWithGracePeriod>();
    Run(.1f);
  }

  void GoTo(const Ref<Node>& node) {
    node->Set();
    app.Frame();
  }
  void NewRound() {
    GoTo(flow->roundSetup);
    GoTo(flow->roundStart);
    lifecycle->TaskStart();
  }
  void WinRound() {
    NewRound();
    lifecycle->CorrectEvent();
  }
  void Read(float seconds) {
    lifecycle->PromptStart();
    Run(seconds);
    lifecycle->TaskStart();
  }
  void PauseFor(float seconds) {
    flow->gamePause->Push();
    Run(seconds);
    flow->gamePause->PopUntilRemoved();
    app.Frame();
  }

  static constexpr float aMoment = .15f;
  Ref<MinigameFlow> flow;
  Ref<MinigameLifecycle> lifecycle;
  Ref<MinigameTimerWithGracePeriod> timer;
};

TEST_F(MinigameMeasuresTest, TimesLeaveOutPausesAndErrorsAreTimedFromTheLastOne) {
  Start();
  const auto keeper = FindAny<MinigameTimekeeper>();
  std::vector<double> errors;
  keeper->onErrorEvent += [&](MinigameTimekeeper::Span time) { errors.push_back(time->totalSeconds()); };

  Read(5);
  Run(1);
  lifecycle->ErrorEvent();
  PauseFor(10);
  Run(3);
  lifecycle->ErrorEvent();
  lifecycle->CorrectEvent();
  ASSERT_EQ(errors.size(), 2);
  EXPECT_NEAR(errors[0], 1, aMoment);
  EXPECT_NEAR(errors[1], 3, aMoment);

  app.Frame();
  EXPECT_NEAR(keeper->promptTimeSeconds(), 5, aMoment);
  EXPECT_NEAR(keeper->taskTimeSeconds(), 4, aMoment);
  app.Frame();
  EXPECT_FALSE(keeper->promptTime() || keeper->taskTime());
}

TEST_F(MinigameMeasuresTest, ASequenceIsOneRoundAlsoWhenItsTasksFollowAtOnce) {
  Start();
  const auto counter = FindAny<MinigameCorrectnessCounter>();
  lifecycle->TaskSequenceStart(3);
  for (const float seconds : {2, 3, 4}) {
    lifecycle->TaskStart();
    Run(seconds);
    lifecycle->ErrorEvent();
    lifecycle->CorrectEvent();
  }
  app.Frame();
  EXPECT_NEAR(FindAny<MinigameTimekeeper>()->taskSequenceTimeSeconds(), 9, aMoment);
  EXPECT_EQ(timer->completedRoundsCount(), 1);
  EXPECT_EQ(counter->errorEventCount(), 3);
  app.Frame();
  EXPECT_EQ(counter->errorEventCount(), 0);
  EXPECT_EQ(counter->totalErrorEventCount(), 3);
}

TEST_F(MinigameMeasuresTest, EachAnswerIsCountedScoredAndRatedOnce) {
  Start();
  const auto counter = FindAny<MinigameCorrectnessCounter>();
  const auto scorer = FindAny<MinigameScorer>();
  scorer->correctEventScore = 10;
  scorer->errorEventScore = -1;

  Read(1);
  lifecycle->ErrorEvent();
  lifecycle->CorrectEvent();
  lifecycle->CorrectEvent();
  Read(4);
  lifecycle->CloseMissEvent();
  lifecycle->CorrectEvent();

  EXPECT_EQ(counter->totalCorrectEventCount(), 2);
  EXPECT_EQ(counter->totalErrorEventCount(), 1);
  EXPECT_EQ(counter->totalCloseMissCount(), 1);
  EXPECT_EQ(scorer->totalScore(), 19);
  scorer->customScoreEventMultipliers = {2, 50};
  scorer->CustomScoreEvent(1);
  EXPECT_EQ(scorer->totalScore(), 69);
  EXPECT_FLOAT_EQ(FindAny<MinigameFastCorrectReading>()->fastCorrectReadingRating(), 1 / 3.f);
}

TEST_F(MinigameMeasuresTest, AFastReaderHasPlayedToTheEndAndReadMostWordsAtTheFirstTry) {
  // r: right, x: a mistake, c: a close miss, s: right after it was shown, .: the game's end
  const std::pair<std::string, float> games[] = {
      {"rrrrrrrr.", 1},   {"rrrrrrrr", 0},      {"rrrrrrr.", 0},     {"rrrrrrrrxxxrs.", 1},
      {"rrrrrrrxrs.", 0}, {"rrrrrrrrxrsx.", 0}, {"crcrcrrrrrr.", 1}, {"ssssssss.", 0}};
  for (const auto& [answers, rating] : games) {
    Start();
    for (const char answer : answers) {
      Read(.1f);
      if (answer == 's') lifecycle->MarkAnswerShown();
      if (answer == 'r' || answer == 's') lifecycle->CorrectEvent();
      if (answer == 'x') lifecycle->ErrorEvent();
      if (answer == 'c') lifecycle->CloseMissEvent();
      if (answer == '.') GoTo(flow->gameEnd);
    }
    EXPECT_EQ(FindAny<MinigameFastCorrectReading>()->reportedRating(), rating) << answers;
    EXPECT_EQ(FindAny<MinigameScorer>()->totalScore(), std::ranges::count(answers, 'r')) << answers;
  }
}

TEST_F(MinigameMeasuresTest, APauseLeavesAWatchdogOffThatWasOff) {
  Start();
  NewRound();
  const auto detector = FindAny<MinigameInputStruggleDetector>();
  detector->SetActive(false);
  PauseFor(1);
  Run(.1f);
  EXPECT_FALSE(detector->isActive());
}

TEST_F(MinigameMeasuresTest, TheClockEndsOnceByARoundInItsGracePeriodOrByItself) {
  for (const int roundsInGrace : {1, 2}) {
    Start();
    std::string told;
    timer->minimumRounds = 3;
    timer->onGracePeriodEnter += [&] { told += "grace "; };
    timer->onMinigameCompleted += [&] { told += "completed "; };
    timer->onTimeout += [&] { told += "timeout "; };

    timer->Begin();  // a second start doesn't double its speed
    Run(20);
    timer->Resetup();
    WinRound();
    Run(30);
    PauseFor(40);
    timer->Pause();
    Run(40);
    timer->Unpause();
    EXPECT_NEAR(timer->completionNormal(), .5f, .01f);
    Run(31);
    for (int i = 0; i < roundsInGrace; ++i) WinRound();
    Run(40);
    WinRound();
    EXPECT_EQ(told, roundsInGrace == 2 ? "grace completed " : "grace timeout ");
  }
}

TEST_F(MinigameMeasuresTest, ANewcomerClimbsFastUntilTheFirstMistakeAndARoundCountsOnce) {
  isNewGamingAdaptivenessData->value(true);
  gamingAdaptiveness->value(.7f);
  Start();
  for (int i = 0; i < 3; ++i) WinRound();
  EXPECT_FLOAT_EQ(gamingAdaptiveness->value(), .6f);
  EXPECT_EQ(literacyAdaptiveness->value(), 0);  // no lesson has asked for literacy adaptiveness

  shouldUseLiteracyAdaptiveness->value(true);
  NewRound();
  lifecycle->ErrorEvent();
  lifecycle->CloseMissEvent();
  lifecycle->CorrectEvent();
  lifecycle->TaskStart();
  lifecycle->CorrectEvent();
  EXPECT_FLOAT_EQ(gamingAdaptiveness->value(), .55f);
  EXPECT_FLOAT_EQ(literacyAdaptiveness->value(), .05f);

  for (const auto& [answer, step] : {std::pair(1, .05f), {2, .04f}, {0, .048f}}) {
    FindAny<MinigameFeedback>()->feedbackIndex(answer);
    EXPECT_FLOAT_EQ(gamingAdaptivenessUpStep->value(), step);
  }

  NewRound();
  lifecycle->CloseMissEvent();
  EXPECT_FLOAT_EQ(gamingAdaptiveness->value(), .45f);
  EXPECT_FLOAT_EQ(literacyAdaptiveness->value(), .05f) << "a clumsy hand is no misreading";
  lifecycle->ErrorEvent();
  EXPECT_EQ(literacyAdaptiveness->value(), 0);
}

TEST_F(MinigameMeasuresTest, ATutorialIsEasyAndUntimedAndCostsTheLearnerNothing) {
  for (const auto& [way, after] :
       {std::pair(&MinigameFlow::gameAwake, .45f), {&MinigameFlow::exit, .5f}, {&MinigameFlow::quit, .5f}}) {
    isOnboardingFinished->value(false);
    gamingAdaptiveness->value(.5f);
    Start();
    EXPECT_EQ(gamingAdaptiveness->value(), 0);
    WinRound();
    Run(100);
    EXPECT_EQ(timer->completionNormal(), 0);

    isOnboardingFinished->value(true);
    GoTo((*flow).*way);
    Run(.1f);
    EXPECT_FLOAT_EQ(gamingAdaptiveness->value(), after);
  }
}

TEST_F(MinigameMeasuresTest, HelpIsOfferedOnlyToAChildWhoShouldActAndDoesNot) {
  Start();
  const auto detector = FindAny<MinigameInputStruggleDetector>();
  detector->Add<MinigameAutoQuickHelpProcess>();
  Run(20);
  NewRound();
  Run(9);
  detector->ReportInput();
  Run(9);
  PauseFor(20);
  EXPECT_FALSE(flow->helpScreen->isCurrent());
  Run(1.2f);
  for (const float wait : {20, 10, 20}) {  // one child has to think for longer, and another waits to be told
    EXPECT_TRUE(flow->helpScreen->isCurrent());
    flow->helpScreen->PopUntilRemoved();
    Run(wait - 5);
    PauseFor(1);
    EXPECT_EQ(detector->patience(), 10) << "The disks' reminder comes as ever";
    Run(4);
    EXPECT_FALSE(flow->helpScreen->isCurrent());
    Run(1.2f);
  }
  EXPECT_TRUE(flow->helpScreen->isCurrent());
}

TEST_F(MinigameMeasuresTest, ATapThatHasJustBegunHoldsTheHelpBackByASecondAtMost) {
  Start();
  int alarms = 0;
  FindAny<MinigameInputStruggleDetector>()->onNoInput += [&] { ++alarms; };
  NewRound();
  Run(9.8f);
  Finger finger, other(1);
  finger.Press(Vec2());
  Run(.6f);
  EXPECT_EQ(alarms, 0);
  finger.Release();
  EXPECT_EQ(alarms, 1);

  finger.Press(Vec2());
  Run(10.1f);
  EXPECT_EQ(alarms, 2) << "It only rests";
  Run(9.7f);
  for (int taps = 0; taps < 2; ++taps) {  // one finger is always down
    other.Press(Vec2());
    finger.Release();
    Run(.4f);
    finger.Press(Vec2());
    other.Release();
    Run(.4f);
  }
  EXPECT_EQ(alarms, 3);
}

TEST_F(MinigameMeasuresTest, AChildWhoSlidesOnADiskIsNotStuckButAThumbThatLiesThereMayBe) {
  Start();
  const auto disks = flow->Add<MinigameInputDiskUI>("hop");
  int alarms = 0;
  FindAny<MinigameInputStruggleDetector>()->onNoInput += [&] { ++alarms; };
  NewRound();
  disks->Show();
  Run(1);
  Finger finger;
  const Ref<DiskUI> disk = disks->orientationLookup.at(InputOrientation::Left);
  finger.Press(*disk);
  finger.MoveTo({0, 0});
  Run(30);
  finger.Release();
  Run(9);
  EXPECT_EQ(alarms, 0);
  Run(12);
  EXPECT_EQ(alarms, 2);
  finger.Press(*disk);
  Run(19);
  EXPECT_EQ(alarms, 2) << "It is told to slide first";
  Run(2);
  EXPECT_EQ(alarms, 3);
  finger.MoveTo({0, 0});
  Run(30);
  EXPECT_EQ(alarms, 3);
  app.TellFocus(false);
  Run(11);
  EXPECT_EQ(alarms, 4) << "The disk no longer follows the finger";
}

TEST_F(MinigameMeasuresTest, ALifeThatIsSetAsItIsMadeKeepsItsCount) {
  Start();
  const auto lives = flow->Add<MinigameLives>();
  const auto third = lives->Get(2);
  std::vector<int> told;
  third->outCount = MakeAsset<IntVariable>("Lives");
  third->onLifeValueChanged += [&] { told.push_back(third->outCount->value()); };
  third->maxCount = 3;
  third->count(5);
  app.Frame();
  EXPECT_EQ(lives->Get(0)->count(), 1);
  third->count(3);
  third->count(-1);
  EXPECT_EQ(told, std::vector({3, 0}));
}

}  // namespace Tandrel
