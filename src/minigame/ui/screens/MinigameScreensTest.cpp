#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/AudioSwitch.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "engine/test/Finger.h"
#include "literacy/lumaglyph/Lumaglyph.h"
#include "minigame/framework/FlowController.h"
#include "minigame/models/MinigameScorer.h"
#include "minigame/models/rounds/MinigameContentFactory.h"
#include "minigame/test/MinigameTest.h"
#include "minigame/ui/input/MinigameInputUI.h"
#include "minigame/ui/screens/MinigameContentModeUI.h"
#include "minigame/ui/screens/MinigameEndingUI.h"
#include "minigame/ui/screens/MinigameHUDUI.h"
#include "minigame/ui/screens/MinigameRoundEndUI.h"
#include "minigame/ui/screens/MinigameVisualPromptUI.h"
#include "progress/MinigameVariables.h"

namespace Tandrel {

using namespace MinigameVariables;

namespace {

constexpr auto instructions = "storytime.welcome.1";

struct Rounds : RoundFlowController {
  void OnGameStartVisit() override { LeaveGameStart(); }
};

struct Lesson : OnboardingFlowController {
  void OnboardingStartVisit() override { flow->onBoardingStart->Next(); }
};

/// Unlocks the Tricky level, after the learner's record has been read.
class SecondLevel : public MinigameModule {
  void OnEnableModule() override {
    Listen(_flow->initialize->onVisit, [] { hasUnlockedTricky->value(true); });
  }

  Needs<MinigameFlow> _flow{*this};
};

void Plain(Scene& scene) {
  const auto game = scene.Add<Minigame>("Plain");
  game->info->promptMode = MinigamePromptMode::Custom;
  game->Explain(instructions);
  game->Add<Rounds>();
}

void WithEveryScreen(Scene& scene) {
  Plain(scene);
  const auto game = scene.root().GetBelow<Minigame>();
  game->info->hasComplexity = game->info->hasHandedness = game->info->hasScoring = true;
  game->Add<SecondLevel>();
  game->AddTutorial<Lesson>();
  game->Add<MinigameRoundEndUI>();
  game->AddMusic("music");
}

}  // namespace

class MinigameScreensTest : public MinigameTest {
 protected:
  /// Taps twice, as eager children do, and waits for the next screen.
  void Tap(const std::string& look, float wait = 1.1f) {
    const Ref<Component> target = Finger::Find(look);
    Finger::Tap(*target);
    if (target) Finger::Tap(*target);
    Run(wait);
  }
  static bool CanPress(const std::string& look) {
    return Finger::Find(look)->GetAbove<Button>()->interactable();
  }
};

TEST_F(MinigameScreensTest, AChildTapsThroughAllOfThemAndEachAnswerCountsOnce) {
  Play(WithEveryScreen);
  game = FindAny<Minigame>();
  Run(.8f);
  Tap("sea-fun", 3);  // the screen takes no input while it asks its question
  Tap("sea-crazy");
  ASSERT_TRUE(game->flow->complexityScreen->isCurrent());
  Tap("sea-tricky");
  EXPECT_EQ(complexityIndex->value(), 1);
  Tap("Left hand");
  EXPECT_FALSE(isRightHanded->value());
  Tap("play");
  ASSERT_TRUE(game->flow->onBoardingEnd->isCurrent());
  Tap("play");

  game->GetBelow<MinigameScorer>()->totalScore(-12);
  game->flow->isLastRound = true;
  game->GetBelow<Rounds>()->LeaveRoundStart();
  Run(3);
  ASSERT_TRUE(game->flow->roundEnd->isCurrent());
  EXPECT_TRUE(FindMusic("music")->isPlaying());
  Tap("play");
  EXPECT_FALSE(FindMusic("music")->isPlaying()) << "the fanfare has a key of its own";
  EXPECT_NO_THROW(Finger::Find("-12"));
  EXPECT_TRUE(IsSaid("screens.wellplayed.1")) << "there is no treasure to look at";
  Tap("play");
  Tap("sweat-droplets");
  EXPECT_EQ(feedbackIndex->value(), 2);
  EXPECT_FLOAT_EQ(gamingAdaptivenessUpStep->value(), .04f);
  Tap("two-hearts");
  EXPECT_TRUE(isPositiveReview->value());
  EXPECT_FALSE(game);
}

TEST_F(MinigameScreensTest, WhoDragsAnAnswerHasGivenItToo) {
  Play(WithEveryScreen);
  game = FindAny<Minigame>();
  Run(3.8f);
  for (const char* answer : {"sea-tricky", "Left hand"}) {
    Finger finger;
    finger.Press(*Finger::Find(answer));
    finger.MoveTo({0, -5});
    finger.Release();
    Run(1.1f);
  }
  EXPECT_TRUE(game->flow->titleScreen->isCurrent());
}

TEST_F(MinigameScreensTest, ANewcomerIsNotAskedForALevel) {
  Play([](Scene& scene) {
    Plain(scene);
    scene.root().GetBelow<MinigameInfo>()->hasComplexity = true;
  });
  Run(1);
  EXPECT_TRUE(FindAny<MinigameFlow>()->titleScreen->isCurrent());
}

TEST_F(MinigameScreensTest, AGameWithoutAScoreEndsOnWhatTheChildHasFound) {
  Open(Plain, WithoutTutorial, [&] {
    const auto words = game->Add<MinigameContentProviderBase>();
    for (const char* word : {"a-a1/t-t", "i-i1/t-t", "a-a1/t-t", "u-u1/p-p"})
      words->AddRound({.targets = {{MakeGameElement({.gPCText = GPCText::Parse(word)})}}});
  });
  for (int round = 0; round < 4 && WaitForTask(); ++round) {
    if (round < 3) the<Rounds>().CorrectEvent();
    the<Rounds>().LeaveRoundStart();
    Run(.2f);
  }
  Run(5);
  std::string shown;
  for (const Ref<Label>& label : the<MinigameEndingUI>().GetAllBelow<Label>()) shown += label->text() + " ";
  EXPECT_EQ(shown, "it at ");
  Tap("play");
  EXPECT_TRUE(game->flow->feedbackScreen->isCurrent());
}

TEST_F(MinigameScreensTest, TheRoundEndButtonIsNotCoveredByADisk) {
  Open(WithEveryScreen, WithoutTutorial, [&] { game->Add<MinigameInputDiskUI>("hop"); });
  ASSERT_TRUE(WaitForTask());
  the<Rounds>().LeaveRoundStart();
  Run(1);
  Finger::Tap(*the<MinigameRoundEndUI>().nextButton);
  ASSERT_TRUE(WaitForTask());
  EXPECT_TRUE(game->flow->roundStart->isCurrent() && the<MinigameInputDiskUI>().isShown());
}

TEST_F(MinigameScreensTest, ALetterIsShownWithItsOwnSoundAndAWordAlsoWithoutCues) {
  Open(Plain, WithoutTutorial, [&] { game->info->promptMode = MinigamePromptMode::Visual; });
  Run(1);
  the<MinigameVisualPromptUI>().gameElement(MinigameContentFactory::CreateGameElement(LetterKey::T));
  Run(.1f);
  EXPECT_EQ(the<Lumaglyph>().gpcs().at(0).phonemes.at(0)->phonemeKey(), PhonemeKey::T);

  the<MinigameVisualPromptUI>().mode = MinigameVisualPromptUI::Mode::PlainText;
  the<MinigameVisualPromptUI>().gameElement(MakeGameElement({.gPCText = GPCText::Parse("sh-sh/i-i1/p-p")}));
  Run(.1f);
  EXPECT_TRUE(As<Label>(Finger::Find("ship")));
  EXPECT_FALSE(game->GetBelow<Lumaglyph>());
}

TEST_F(MinigameScreensTest, EachScreenBeforeTheGameHasAWayBack) {
  for (const auto screen :
       {&MinigameFlow::complexityScreen, &MinigameFlow::handednessScreen, &MinigameFlow::titleScreen}) {
    Play(WithEveryScreen);
    game = FindAny<Minigame>();
    Run(.1f);
    ((*game->flow).*screen)->Set();
    Run(4);
    Tap("back");
    EXPECT_FALSE(game);
  }
}

TEST_F(MinigameScreensTest, NoFingerReachesTheGameBehindAScreen) {
  Open(WithEveryScreen);
  int presses = 0;
  game->Add<Sprite>("boat", 30)->Attach<Button>()->onClicked += [&] { ++presses; };
  const auto tap = [&] {
    for (const float x : {-9, 0, 9}) Finger::Tap(Vec2{x, -5});
    return std::exchange(presses, 0);
  };
  ASSERT_TRUE(WaitForTask());
  EXPECT_EQ(tap(), 3);

  const MinigameFlow& flow = *game->flow;
  for (const Ref<Node>& screen :
       {flow.gamePause, flow.helpScreen, flow.titleScreen, flow.complexityScreen, flow.handednessScreen,
        flow.onBoardingEnd, flow.scoreScreen, flow.feedbackScreen}) {
    screen->Push();
    Run(1);
    ASSERT_TRUE(screen->isCurrent());
    EXPECT_EQ(tap(), 0) << screen->object().name();
    screen->PopUntilRemoved();
    Run(.5f);
  }
}

TEST_F(MinigameScreensTest, ATutorialCanBeLeft) {
  Open(
      [](Scene& scene) {
        struct Endless : OnboardingFlowController {
          void OnboardingStartVisit() override {}
        };
        Plain(scene);
        scene.root().GetBelow<Minigame>()->AddTutorial<Endless>();
      },
      WithTutorial);
  Run(1);
  EXPECT_ANY_THROW(Finger::Find("help"));
  Tap("pause");
  Tap("to-ship");
  EXPECT_FALSE(game);
}

TEST_F(MinigameScreensTest, AGameThatAChildKnowsDoesNotAskWhetherItIsLiked) {
  Open(WithEveryScreen, WithoutTutorial, [] { hasPlayedToEnd->value(true); });
  game->flow->feedbackScreen->Set();
  Run(1.1f);
  Tap("sweat-droplets");
  EXPECT_FALSE(game);
}

TEST_F(MinigameScreensTest, AChildWhoHasMissedAQuestionHearsItAgain) {
  Play(WithEveryScreen);
  game = FindAny<Minigame>();
  const MinigameFlow& flow = *game->flow;
  for (const auto& [screen, question] : {std::pair(flow.complexityScreen, "screens.complexity.1"),
                                         {flow.handednessScreen, "screens.handedness.1"},
                                         {flow.feedbackScreen, "screens.feedback.1"},
                                         {flow.ratingScreen, "screens.rating.1"}}) {
    screen->Set();
    for (const bool isSaid : {true, false, true})
      EXPECT_TRUE(RunUntil([&] { return IsSaid(question) == isSaid; })) << question;
  }
}

TEST_F(MinigameScreensTest, TheBarRestsWhileSomebodySpeaksAndKeepsWhatTheGameHasSwitchedOff) {
  Open(Plain);
  ASSERT_TRUE(WaitForTask());
  int prompts = 0;
  game->flow->roundPrompt->onVisit += [&] { ++prompts; };
  const auto bar = game->GetBelow<MinigameHUDUI>();
  bar->SetHelpButtonActive(false);

  AudioChannel::Play(FindVoice(instructions));
  Tap("speaker", .1f);
  Press("pause");
  Run(9);
  Tap("play", .3f);
  EXPECT_FALSE(CanPress("speaker"));  // the voice goes on where it was held
  Run(9);
  Press("speaker");
  Run(1);
  EXPECT_EQ(prompts, 1);
  EXPECT_FALSE(CanPress("help"));

  bar->SetPromptButtonInteractable(false);
  bar->RepeatPrompt();
  bar->SetPromptButtonInteractable(true);
  app.Frame();
  EXPECT_EQ(prompts, 1) << "it is closed at once";
  EXPECT_TRUE(CanPress("speaker")) << "it doesn't flicker";
}

TEST_F(MinigameScreensTest, HelpClosesHoweverItsInstructionsEnd) {
  Open(Plain);
  const std::function<void()> ends[] = {[&] { Run(9); }, AudioChannel::StopAllTrackedAudioEvent,
                                        AudioChannel::SkipAllTrackedVOXAudioEvent};
  for (const auto& end : ends) {
    ASSERT_TRUE(WaitForTask());
    Tap("help");
    Tap("yes");
    EXPECT_TRUE(FindVoice(instructions)->isPlaying());
    EXPECT_TRUE(game->flow->helpScreen->isCurrent());
    end();
    Run(.5f);
    EXPECT_TRUE(game->flow->roundStart->isCurrent());
  }
  Tap("help", 8);
  EXPECT_FALSE(IsSaid("screens.help.1"));
  EXPECT_TRUE(RunUntil([] { return IsSaid("screens.help.1"); }, 15))
      << "It asks a child who has missed it again";
  Run(200);
  EXPECT_FALSE(RunUntil([] { return IsSaid("screens.help.1"); })) << "but no empty room";
  Tap("no", .2f);
  EXPECT_FALSE(AudioChannel::GetVOXAudioSource()->isPlaying());
  EXPECT_TRUE(CanPress("speaker"));

  const auto help = game->GetBelow<MinigameQuickHelpUI>();
  int played = 0;
  help->onInstructionsPlayed += [&] { ++played; };
  help->PlayInstructions();  // without the screen
  Run(9);
  EXPECT_EQ(played, 1);
}

TEST_F(MinigameScreensTest, AWordToReadStaysUntilTheChildGoesOnAndItsCuesComeLateWhereTheLessonAsks) {
  for (const bool isDelayed : {false, true}) {
    shouldUseDelayedLumaglyph->value(isDelayed);
    Open(Plain, WithoutTutorial, [&] { game->info->promptMode = MinigamePromptMode::Visual; });
    const auto prompt = game->GetBelow<MinigameVisualPromptUI>();
    const auto cues = [&] { return prompt->GetBelow<Lumaglyph>()->phonemeContainerAlpha(); };
    Run(1);
    game->GetBelow<MinigameTargetGameElement>()->targetGameElement(
        MakeGameElement({.gPCText = GPCText::Parse("sh-sh/i-i1/p-p")}));
    Run(8);
    EXPECT_EQ(prompt->GetBelow<Lumaglyph>()->rawText(), "ship");
    EXPECT_EQ(cues(), 1);

    Tap("pause");
    EXPECT_FALSE(prompt->isShown());
    Tap("play");
    EXPECT_EQ(cues(), isDelayed ? 0 : 1);
    Tap("play");
    EXPECT_TRUE(game->flow->roundStart->isCurrent());
    EXPECT_FALSE(prompt->isShown());
  }
}

TEST_F(MinigameScreensTest, TheContentModeIsStoredBeforeTheGameHearsOfTheChoice) {
  Open(Plain);
  const auto mode = game->Add<MinigameContentMode>();
  const auto screen = game->Add<MinigameContentModeUI>();
  std::vector<int> heard;
  screen->onButtonClicked += [&] { heard.push_back(mode->modeIndex()); };
  screen->Show();
  Run(1);
  Press("My own list");
  Press("Surprise words");
  EXPECT_EQ(heard, std::vector({1, 0}));
}

TEST_F(MinigameScreensTest, ThePauseSwitchesSoundsAndItsSkipHoldsForOneGameOnly) {
  for (const auto& [wayOut, isSkipped] : {std::pair("skip", true), {"to-ship", false}}) {
    Open(Plain);
    ASSERT_TRUE(WaitForTask());
    BGMSwitch->value(false);
    Tap("pause");
    Press("music-off");
    EXPECT_TRUE(BGMSwitch->value());
    Tap(wayOut);
    EXPECT_FALSE(game);
    EXPECT_EQ(didSkip->value(), isSkipped);
  }
}

}  // namespace Tandrel
