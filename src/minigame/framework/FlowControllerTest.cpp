#include "minigame/framework/FlowController.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "backend/analytics/AnalyticsService.h"
#include "engine/core/Time.h"
#include "engine/data/JSONNode.h"
#include "engine/data/Text.h"
#include "engine/device/Files.h"
#include "engine/test/Finger.h"
#include "literacy/curriculum/LessonStep.h"
#include "minigame/framework/MinigameAnalytics.h"
#include "minigame/framework/MinigameLoadablesLoader.h"
#include "minigame/models/MinigameFastCorrectReading.h"
#include "minigame/models/MinigameHandler.h"
#include "minigame/models/MinigameOpinions.h"
#include "minigame/test/MinigameTest.h"
#include "minigame/ui/SoundSets.h"
#include "minigame/ui/input/MinigameInputUI.h"
#include "minigame/ui/screens/ScreensAfterGame.h"
#include "progress/MinigameVariables.h"
#include "progress/SessionData.h"

namespace Tandrel {

using namespace std::chrono_literals;

namespace {

std::string& Heard() { return RunState<std::string>(); }
std::string TakeHeard() { return std::exchange(Heard(), ""); }

/// Asks for a word that takes a second to say.
class Words : public MinigameContentProviderBase {
 public:
  explicit Words(int rounds = 1000) {
    const auto word =
        MakeGameElement({.audio = MakeAsset<AudioClip>("Word", std::vector<float>(8000), 1, 8000)});
    while (rounds-- > 0) AddRound({.targets = {{word, {word}}}});
  }

  bool isLate = false;
  bool isLoadingRounds() const override { return isLate; }
};

class Quiz : public RoundFlowController {
  void OnGameStartVisit() override { LeaveGameStart(); }
  void SetupRound() override {
    Heard() += "round ";
    LeaveRoundSetup();
  }
  void OnFinishTaskStartEvent() override { Heard() += "task "; }
  void OnStartCorrectEvent() override { Heard() += "right "; }
  void OnFinishCorrectEvent() override {
    Heard() += "praised ";
    LeaveRoundStart();
  }
  void OnFinishErrorEvent() override {
    Heard() += "mended ";
    StartPrompt();
  }
};

class Lesson : public OnboardingFlowController {
  void OnboardingStartVisit() override { StartOnboardingRoutine(); }
  Routine OnboardingTutorialRoutine() override {
    Heard() += "shown ";
    inputStruggleDetector->SetActive(true);
    TaskStartEvent();
    co_await Seconds(20);
    Heard() += "too late ";
  }
  void OnFinishCorrectEvent() override { LeaveOnBoardingStart(); }
  void OnboardingEndLeave() override { Heard() += "left "; }
};

class Race : public LinearFlowController {
  void OnGameStartVisit() override { TaskStartEvent(); }
  void OnFinishCorrectEvent() override { TaskStartEvent(); }
};

template <class Controller>
Ref<Minigame> AddGame(Scene& scene, int rounds = 1000, MinigameType type = MinigameType::Minigame) {
  const auto game = scene.Add<Minigame>("Quiz", type);
  game->timer->mainDuration = 20s;
  game->timer->gracePeriodDuration = 10s;
  game->Add<Words>(rounds);
  game->Add<Controller>();
  return game;
}

void BuildQuiz(Scene& scene) { AddGame<Quiz>(scene)->AddTutorial<Lesson>(); }
const SceneEntry quizScene("TestQuiz", &BuildQuiz);

}  // namespace

class FlowControllerTest : public MinigameTest {
 protected:
  Quiz& quiz() { return *game->GetBelow<Quiz>(); }
  MinigameFlow& flow() { return *game->flow; }
};

TEST_F(FlowControllerTest, AnAnswerIsHeardInOneOrderAndCountsOnce) {
  Open(BuildQuiz);
  const auto lifecycle = game->GetBelow<MinigameLifecycle>();
  lifecycle->onCorrectEvent += [&] { Heard() += lifecycle->hasTaskStarted() ? "open " : "counted "; };
  lifecycle->onCorrectEventLate += [] { Heard() += "late "; };
  game->GetBelow<MinigameAffirmationAudio>()->onAffirmationPlayStart +=
      [](AffirmationType type) { Heard() += ToText(type) + " "; };

  Run(.5f);
  quiz().CorrectEvent();  // the word is still being said
  WaitForTask();
  EXPECT_EQ(TakeHeard(), "round task ");

  quiz().ErrorEvent();
  WaitForTask();
  EXPECT_EQ(TakeHeard(), "FastError mended task ");
  quiz().CloseMissErrorEvent();
  Run(.2f);
  quiz().CorrectEvent();
  quiz().CorrectEvent();
  EXPECT_EQ(TakeHeard(), "CloseMiss right counted ");
  Run(.2f);
  quiz().ErrorEvent();  // a second finger, during the praise
  WaitForTask();
  EXPECT_EQ(TakeHeard(), "CorrectedError late praised round task ");

  const auto stats = Finish();
  EXPECT_EQ(std::tuple(stats.totalCorrectCount, stats.totalCloseMissCount, stats.totalErrorCount),
            std::tuple(1, 1, 1));
}

TEST_F(FlowControllerTest, AFastReadingEarnsTheHighestPraiseButAShortRecordingDoesNot) {
  struct Case {
    bool isPromptRead;
    float secondsToAnswer;
    AffirmationType praise;
  };
  for (const auto& [isPromptRead, secondsToAnswer, expected] :
       {Case{true, 5, AffirmationType::HighKey}, Case{false, 5, AffirmationType::LowKey},
        Case{false, 1, AffirmationType::HighKey}}) {
    std::vector<AffirmationType> praise;
    Open(BuildQuiz, WithoutTutorial, [&] {
      if (isPromptRead) game->Add<MinigameFastCorrectReading>();
      const auto system = game->GetBelow<AffirmationSystem>();
      system->highKeyTime = 2s;  // the word takes one
      system->onAffirmation += [&](AffirmationType type) { praise.push_back(type); };
    });
    for (int answer = 0; answer < 2 && WaitForTask(); ++answer) {
      Run(secondsToAnswer);
      quiz().CorrectEvent();
      Run(.1f);
    }
    ASSERT_EQ(praise.size(), 2);
    EXPECT_EQ(praise[1], expected);
  }
}

TEST_F(FlowControllerTest, ThePlanesVoicesComeByRadioOnlyWhileItsGameLasts) {
  Open(BuildQuiz, WithoutTutorial, [&] { game->Add<RezivurArazideAudio>(); });
  EXPECT_EQ(AudioChannel::GetVOXAudioSource()->outputGroup, Ref<OutputGroup>(radioOutput));
  Play([](Scene&) {});
  EXPECT_FALSE(AudioChannel::GetVOXAudioSource()->outputGroup);
}

TEST_F(FlowControllerTest, ASequenceTellsItsLastTask) {
  Open(BuildQuiz);
  const auto lifecycle = game->GetBelow<MinigameLifecycle>();
  std::vector<bool> lasts;
  lifecycle->onCorrectEventLate += [&](bool isLast) { lasts.push_back(isLast); };
  lifecycle->TaskSequenceStart(3);
  for (int task = 1; task <= 4; ++task) {
    lifecycle->TaskStart();
    lifecycle->CorrectEvent();
    app.Frame();
    EXPECT_EQ(lifecycle->hasTaskSequenceStarted(), task <= 3);
    app.Frame();
    EXPECT_EQ(lifecycle->hasTaskSequenceStarted(), task < 3);
  }
  EXPECT_EQ(lasts, (std::vector{false, false, true, false}));
}

TEST_F(FlowControllerTest, EndsOnceWhateverComesInWhateverOrder) {
  const std::function<void()> deeds[] = {
      [&] { flow().gamePause->Push(); },
      [&] { flow().helpScreen->Push(); },
      [&] { quiz().StartPrompt(); },
      [&] { quiz().CorrectEvent(); },
      [&] { game->timer->Set(0), app.Frame(), game->timer->Set(0); },
      [&] { quiz().SetGameEnd(); },
  };
  std::vector<int> order{0, 1, 2, 3, 4, 5};
  int count = 0;
  do {
    if (++count % 13) continue;
    SCOPED_TRACE(testing::PrintToString(order));
    OpenInLesson("TestQuiz", TandrelDatabase::NonLiteracyMinigameLessonStep());
    int ends = 0, lateTasks = 0;
    flow().gameEnd->onVisit += [&] { ++ends; };
    game->GetBelow<MinigameLifecycle>()->onTaskStart += [&] { lateTasks += ends; };
    WaitForTask();
    for (const int deed : std::span(order).first(5)) {
      deeds[deed]();
      Run(float(count % 3) / 30);
    }
    Run(.1f);
    const bool isInterrupted = flow().isInterrupted();
    Run(isInterrupted ? 3 : 0);
    EXPECT_EQ(flow().isInterrupted(), isInterrupted);
    flow().helpScreen->PopUntilRemoved();
    flow().gamePause->PopUntilRemoved();
    EXPECT_LE(Finish().totalCorrectCount, 1);
    EXPECT_EQ(std::tuple(ends, lateTasks, stepsEnded, Time::scale()), std::tuple(1, 0, 1, 1.f));
  } while (std::ranges::next_permutation(order).found);
}

TEST_F(FlowControllerTest, GoesOnAfterHelpAndStandsStillUntilTheLastScreenHasGone) {
  Open(BuildQuiz);
  WaitForTask();
  quiz().CorrectEvent();
  Run(.2f);
  TakeHeard();
  app.TellFocus(false);
  Run(10);
  EXPECT_EQ(TakeHeard(), "");
  flow().helpScreen->Push();
  Run(.2f);
  flow().helpScreen->PopUntilRemoved();
  Run(10);
  EXPECT_EQ(TakeHeard(), "praised ");
  EXPECT_TRUE(flow().gamePause->isCurrent());
  EXPECT_GT(game->timer->timeSeconds(), 18);
  flow().gamePause->PopUntilRemoved();
  WaitForTask();
  EXPECT_EQ(TakeHeard(), "round task ");
}

TEST_F(FlowControllerTest, ALateCompletionPullsNothingBack) {
  Open(BuildQuiz);
  WaitForTask();
  const auto late = [&] {
    quiz().LeaveGameStart();
    quiz().LeaveRoundSetup();
    quiz().LeaveRoundEnd();
    quiz().LeavePrompt();
    flow().titleScreen->Next();
    Run(.2f);
  };
  TakeHeard();
  late();
  EXPECT_TRUE(flow().roundStart->isCurrent());

  game->info->hasScoring = true;
  flow().scoreScreen->onVisit += [] {};
  quiz().SetGameEnd();
  quiz().LeaveRoundStart();
  quiz().StartPrompt();
  Run(.2f);
  late();
  quiz().SetGameEnd();
  quiz().CorrectEvent();
  Run(.2f);
  EXPECT_TRUE(flow().scoreScreen->isCurrent());
  EXPECT_EQ(TakeHeard(), "");

  Open(BuildQuiz, WithTutorial);
  game->info->promptMode = MinigamePromptMode::Visual;  // it stays until it is put away
  game->GetBelow<Lesson>()->LeaveOnBoardingStart();
  game->GetBelow<Lesson>()->StartPrompt();
  Run(.2f);
  EXPECT_TRUE(flow().onBoardingEnd->isCurrent());
}

TEST_F(FlowControllerTest, WaitsForContentOnItsWayAndEndsAfterTheLast) {
  Open([](Scene& scene) { AddGame<Quiz>(scene, 1); });
  WaitForTask();
  game->GetBelow<Words>()->isLate = true;
  quiz().CorrectEvent();
  Run(5);
  EXPECT_EQ(TakeHeard(), "round task right praised ");
  game->GetBelow<Words>()->AddRound({.targets = {{MakeGameElement()}}});
  game->GetBelow<Words>()->isLate = false;
  while (WaitForTask()) quiz().CorrectEvent();
  EXPECT_EQ(TakeHeard(), "round task right praised ");
}

TEST_F(FlowControllerTest, AGameThatGetsNoRoundsLeavesNoResultAndAsksNothing) {
  for (const Tutorial tutorial : {WithTutorial, WithoutTutorial}) {
    Open("TestQuiz", tutorial, [&] {
      the<Words>().ClearRounds();
      flow().feedbackScreen->onVisit += [] { Heard() += "asked "; };
    });
    if (tutorial == WithTutorial) the<Lesson>().LeaveOnBoardingStart();
    Finish();
    EXPECT_EQ(std::pair(TakeErrors(), stepsEnded), std::pair(1, 1));
    EXPECT_EQ(TakeHeard().find("asked"), std::string::npos);
    const auto& games = TandrelBackend::lessonSessionData->loadedSession().minigameSessionDirectory;
    EXPECT_TRUE(games.At("TestQuiz").complexitySessions.empty());
  }
}

TEST_F(FlowControllerTest, OnlyAReviewOfThisGameIsRecordedWithIt) {
  for (const std::optional<bool> review : {std::optional(true), {}, {false}}) {
    OpenInLesson("TestQuiz", TandrelDatabase::NonLiteracyMinigameLessonStep());
    if (review) the<MinigameRating>().ratingIndex(*review);
    Finish();
    const auto stored = TandrelBackend::lessonSessionData->loadedSession().lessonHistoryLog.back().ToJSON();
    EXPECT_EQ(TandrelBackend::LessonProgress::LessonHistory(stored).complete->isPositiveReview, review);
  }
}

TEST_F(FlowControllerTest, AnUnansweredQuestionIsAskedAgainAfterHelp) {
  Open(BuildQuiz);
  int prompts = 0;
  flow().roundPrompt->onVisit += [&] { ++prompts; };
  const std::function<void()> moments[] = {[] {}, [&] { quiz().ErrorEvent(); },
                                           [&] { quiz().CorrectEvent(); }, [&] { quiz().StartPrompt(); }};
  for (const auto& before : moments) {
    WaitForTask();
    before();
    Run(.2f);
    prompts = 0;
    flow().helpScreen->Push();
    Run(1);
    flow().helpScreen->PopUntilRemoved();
    Run(3);
    EXPECT_EQ(prompts, 1);
  }
}

TEST_F(FlowControllerTest, AVisualPromptThatComesWithARightAnswerLosesNoRound) {
  struct Spoken : Quiz {
    void OnStartVisualPrompt() override { PlayTargetAudio(0); }
  };
  Open([](Scene& scene) { AddGame<Spoken>(scene)->info->promptMode = MinigamePromptMode::Visual; });
  Run(2);
  quiz().LeavePrompt();
  WaitForTask();
  TakeHeard();
  quiz().CorrectEvent();
  quiz().StartPrompt();
  Run(3);
  EXPECT_EQ(TakeHeard(), "right praised round ");
}

TEST_F(FlowControllerTest, AnAsideIsHeldByThePauseAndEndsWithTheGame) {
  OpenInLesson("TestQuiz", TandrelDatabase::NonLiteracyMinigameLessonStep());
  const auto second = MakeAsset<AudioClip>("Second", std::vector<float>(8000), 1, 8000);
  the<MinigameAudio>().SayAside({second, second});
  the<MinigameAudio>().SetPauseAll();
  Run(5);
  the<MinigameAudio>().SetPauseAll(false);
  flow().gamePause->Push();
  Run(5);
  flow().gamePause->PopUntilRemoved();
  Run(1.5f);
  EXPECT_TRUE(AudioChannel::GetVOXAudioSource(1)->isPlaying());
  flow().exit->Set();
  Run(.1f);
  EXPECT_FALSE(AudioChannel::GetVOXAudioSource(1)->isPlaying());
}

TEST_F(FlowControllerTest, NeitherAFailedLoadNorOneUnderWayLosesTheStep) {
  struct Broken : Asset, ILoadable {
    Task<> LoadAsync() override {
      co_await RealSeconds(2);
      throw FileError("No such words");
    }
    std::string description() const override { return {}; }
  };
  Open(BuildQuiz, WithoutTutorial, [&] {
    the<MinigameLoadablesLoader>().loadingOperator->loadables = {MakeAsset<Broken>("Broken first")};
    the<Words>().populator = MakeAsset<Broken>("Broken");
  });
  EXPECT_EQ(TakeErrors(), 2) << "The second is tried although the first has failed";
  EXPECT_TRUE(WaitForTask());

  game->GetBelow<Words>()->isLate = true;
  flow().exit->Set();
  Run(3);
  EXPECT_EQ(stepsEnded, 0);
  game->GetBelow<Words>()->isLate = false;
  Run(1);
  EXPECT_EQ(stepsEnded, 1);
}

TEST_F(FlowControllerTest, TheTutorialComesOnceAndHandsOverToTheGame) {
  Open("TestQuiz", WithTutorial);
  Run(35);
  EXPECT_EQ(TakeHeard(), "shown shown shown shown ");  // again for a child who does nothing
  game->GetBelow<Lesson>()->CorrectEvent();
  WaitForTask();
  EXPECT_EQ(Finish().totalCorrectCount, 0);
  EXPECT_EQ(TakeHeard(), "left round task ");

  Play("TestQuiz");
  EXPECT_FALSE(FindAny<MinigameInfo>()->isOnboardingDue());
}

TEST_F(FlowControllerTest, ATutorialStopsOnceItsChildHasGoneAway) {
  Open("TestQuiz", WithTutorial);
  Run(290);
  EXPECT_FALSE(flow().gamePause->isCurrent());
  Run(15);
  EXPECT_TRUE(flow().gamePause->isCurrent());
  Press("play");
  Run(1);
  EXPECT_TRUE(flow().onBoardingStart->isCurrent());
}

TEST_F(FlowControllerTest, AChildWhoLeavesAGameAfterItsTutorialIsNotShownThatAgain) {
  Open("TestQuiz", WithTutorial);
  Play("TestQuiz");
  EXPECT_TRUE(FindAny<MinigameInfo>()->isOnboardingDue()) << "it was left during the tutorial";
  Enter(WithTutorial);
  the<Lesson>().LeaveOnBoardingStart();
  WaitForTask();
  Play("TestQuiz");
  EXPECT_FALSE(FindAny<MinigameInfo>()->isOnboardingDue());
  Enter();
  EXPECT_TRUE(the<MinigameRatingUI>().isActiveAndEnabled()) << "It hasn't said yet whether it likes the game";
}

TEST_F(FlowControllerTest, ASkippedGameLeavesInSilenceAndOffersItsTutorialTheNextTime) {
  OpenInLesson("TestQuiz", TandrelDatabase::NonLiteracyMinigameLessonStep());
  const auto disks = game->Add<MinigameInputDiskUI>("hop");
  disks->Show();
  WaitForTask();
  AudioChannel::Play(FindVoice("screens.help.1"));
  Run(.2f);
  flow().gamePause->Push();
  Run(1);
  Press("skip");
  Run(20);
  EXPECT_TRUE(AudioChannel::GetVOXAudioSource()->isPlaying())
      << "The voice has gone on instead of being held";
  EXPECT_FALSE(disks->isShown());
  EXPECT_EQ(stepsEnded, 1);

  Play("TestQuiz");
  EXPECT_TRUE(FindAny<MinigameInfo>()->isOnboardingDue());
}

TEST_F(FlowControllerTest, ALinearGameEndsByItsTimeOrByAnAnswerInTheGracePeriod) {
  for (const bool answers : {false, true}) {
    Open([](Scene& scene) { AddGame<Race>(scene); });
    Run(21);
    EXPECT_TRUE(flow().gameStart->isCurrent());
    if (answers) game->GetBelow<Race>()->CorrectEvent();
    Run(5);
    EXPECT_EQ(isOver(), answers);
    Finish();
  }
}

TEST_F(FlowControllerTest, TheLastWordsAreHeardToTheirEndAndNoneComeAfterTheGame) {
  for (const bool endsEarly : {false, true}) {
    Open([](Scene& scene) { AddGame<Race>(scene); });
    const auto audio = game->GetBelow<MinigameAffirmationAudio>();
    int lastWords = 0;
    audio->onAffirmationPlayStart += [&] { ++lastWords; };
    flow().gameEnd->onLeave += [&] { EXPECT_FALSE(audio->playing()); };
    if (endsEarly) flow().gameEnd->Set();
    Run(40);
    EXPECT_TRUE(flow().scoreScreen->isCurrent());
    EXPECT_EQ(lastWords, endsEarly ? 0 : 1);
  }
}

TEST_F(FlowControllerTest, NoAnswerCountsOnceTheLastWordsHaveBegun) {
  Open(BuildQuiz);
  WaitForTask();
  bool areLastWordsSaid = false;
  game->GetBelow<MinigameAffirmationAudio>()->onAffirmationPlayStart += [&] { areLastWordsSaid = true; };
  ASSERT_TRUE(RunUntil([&] { return areLastWordsSaid; }, 40));
  TakeHeard();
  quiz().ErrorEvent();
  quiz().CorrectEvent();
  EXPECT_EQ(TakeHeard(), "");
  const auto stats = Finish();
  EXPECT_EQ(stats.totalCorrectCount + stats.totalErrorCount, 0);
}

TEST_F(FlowControllerTest, AGameGoesOnFromItsOwnRecordWhateverLevelWasPlayedBefore) {
  Open("TestQuiz");
  MinigameVariables::gamingAdaptiveness->value(.5f);
  Finish();

  MinigameVariables::complexityIndex->value(2);
  Open("TestQuiz");
  EXPECT_FLOAT_EQ(MinigameVariables::gamingAdaptiveness->value(), .45f);
}

TEST_F(FlowControllerTest, ANarratedGamePlaysItsRoundsWithoutPraiseOrClock) {
  Open([](Scene& scene) { AddGame<Quiz>(scene, 2, MinigameType::NarrativeMinigame); });
  Run(40);
  quiz().ErrorEvent();
  Run(.5f);
  EXPECT_EQ(TakeHeard(), "round task ");                               // the decoy is being said
  while (WaitForTask()) quiz().CorrectEvent(), quiz().CorrectEvent();  // a finger that bounces
  EXPECT_EQ(TakeHeard(), "mended task right praised round task right praised ");
  EXPECT_EQ(Finish().totalCorrectCount, 0);
  EXPECT_EQ(stepsEnded, 1);
}

TEST_F(FlowControllerTest, ATutorialGivesWayButNotWhileAnAnswerMayBeOnItsWay) {
  Open("TestQuiz", WithTutorial);
  const auto tapFor = [&](float seconds) {
    for (const double start = Time::now(); Time::now() < start + seconds; Run(1)) Finger::Tap(Vec2());
  };
  tapFor(118);
  Finger finger;
  finger.Press(Vec2());
  finger.MoveTo({4, 0});
  Run(3);
  finger.Release();
  Run(5);
  EXPECT_TRUE(flow().onBoardingStart->isCurrent());
  tapFor(15);
  EXPECT_TRUE(flow().onBoardingEnd->isCurrent());
  Play("TestQuiz");
  EXPECT_TRUE(FindAny<MinigameInfo>()->isOnboardingDue()) << "It has taught nothing";
}

TEST_F(FlowControllerTest, ATutorialGivesWayInTheEndAlsoToAFingerThatSlidesOnAndOn) {
  Open(BuildQuiz, WithTutorial);
  Finger finger, other(1);
  finger.Press(Vec2());
  const auto slideFor = [&](int seconds) {
    for (; seconds > 0; --seconds) {
      finger.MoveTo({seconds % 2 ? 4.f : -4.f, 0});
      other.Press(Vec2{0, 2});
      other.Release();
      Run(.9f);
    }
  };
  slideFor(200);
  EXPECT_TRUE(flow().onBoardingStart->isCurrent()) << "What it drags isn't taken away so soon";
  slideFor(70);
  EXPECT_TRUE(flow().onBoardingEnd->isCurrent());
}

TEST_F(FlowControllerTest, AStepEndsOnceAndLeavesItsSceneToTheLesson) {
  OpenInLesson("TestQuiz", TandrelDatabase::NonLiteracyMinigameLessonStep());
  int reports = 0;
  TandrelBackend::lessonSessionData->onValueChange += [&] { reports += stepsEnded == 0; };
  flow().exit->Set();
  flow().exit->Set();
  quiz().SetGameEnd();
  Run(1);
  flow().exit->Set();
  flow().quit->Set();
  Run(1);
  EXPECT_EQ(std::tuple(reports, stepsEnded, app.scenes.loaded().size()), std::tuple(1, 1, 2));
}

TEST_F(FlowControllerTest, OutsideALessonItGoesBackToWhereItCameFrom) {
  for (const bool isBeside : {false, true}) {
    for (const auto way : {&MinigameFlow::exit, &MinigameFlow::quit}) {
      Play([](Scene&) {});
      if (isBeside) {
        app.scenes.LoadBeside("TestQuiz");
      } else {
        MinigameHandler::Play("TestQuiz");
      }
      Run(1);
      if (!isBeside) {
        FindAny<MinigameHandler>()->ReloadMinigame();
        Run(1);
      }
      (*FindAny<MinigameFlow>().*way)->Set();
      Run(1);
      ASSERT_EQ(app.scenes.loaded().size(), 1);
      EXPECT_EQ(app.scenes.active()->name(), "Test");
    }
  }
}

TEST_F(FlowControllerTest, LogsWhatWasPlayed) {
  AnalyticsConfig::Initialize();
  Open(BuildQuiz, WithoutTutorial, [&] { game->Add<MinigameLiteracyAnalyticsTrigger>(); });
  WaitForTask();
  quiz().CorrectEvent();
  WaitForTask();
  flow().quit->Set();
  Run(.1f);
  std::string names;
  for (const std::string& line : Split(ReadFile(folder.path + "/analytics-cloud.jsonl"), "\n")) {
    if (!line.empty()) names += JSONNode::Parse(line)["name"].text() + " ";
  }
  EXPECT_EQ(names, "Minigame.Started Minigame.Read Minigame.Quit ");
}

}  // namespace Tandrel
