#include "app-frame/audio/AudioChannel.h"
#include "engine/test/Finger.h"
#include "foundation/collections/ListExtensions.h"
#include "literacy/curriculum/LessonStep.h"
#include "minigame/models/MinigameSession.h"
#include "minigame/test/MinigameTest.h"
#include "minigame/ui/SoundingOut.h"
#include "minigames/search-shooters/picker/PickerMinigameController.h"

namespace Tandrel::Picker {

class PickerTest : public MinigameTest {
 protected:
  const PickerSelectionUI::Displays& biscuits() const { return the<PickerSelectionUI>().selectionItems(); }
  Ref<SelectionDisplay> Right() const { return the<PickerGameLogic>().rightDisplay(); }
  Ref<SelectionDisplay> Wrong() const { return biscuits()[biscuits().front() == Right() ? 1 : 0]; }
  static void Pick(const Ref<SelectionDisplay>& biscuit) { Finger::Tap(*biscuit); }

  /// Runs past the board, if there is one, until all biscuits can be picked. False once the game is over.
  bool WaitForBiscuits() {
    const auto isReady = [&] {
      if (isOver()) return false;
      if (game->info->promptMode == MinigamePromptMode::Visual && game->flow->roundPrompt->isCurrent())
        game->flow->roundPrompt->PopUntilRemoved();
      return game->flow->roundStart->isCurrent() && the<PickerSelectionUI>().canvasGroup()->interactable() &&
             biscuits().back()->juice().isShown();
    };
    int frames = 0;  // the last cover is still rising, and an early tap may still count
    const auto hasSettled = [&] {
      frames = isReady() ? frames + 1 : 0;
      return isOver() || frames > 30;
    };
    EXPECT_TRUE(RunUntil(hasSettled)) << "The game is stuck";
    return !isOver() && !HasFailure();
  }

  void ExpectThatPickingPays(const std::string& scene) {
    const auto stats =
        ExpectThatReadingPays(scene, {.reader = [&] { Pick(Right()); },
                                      .stubborn = [&] { Pick(biscuits().back()); },
                                      .guesser = [&] { Pick(RandomItem(biscuits())); },
                                      .follower = [&] { Pick(Right()->isGlowing() ? Right() : Wrong()); },
                                      .waitForTurn = [&] { return WaitForBiscuits(); }});
    EXPECT_GT(stats.totalCorrectCount, 5);
    EXPECT_EQ(stats.totalErrorCount, 0);
  }
};

TEST_F(PickerTest, ReadingPaysInPicturePicker) { ExpectThatPickingPays("PicturePicker"); }
TEST_F(PickerTest, ReadingPaysInWordPicker) { ExpectThatPickingPays("WordPicker"); }
TEST_F(PickerTest, ReadingPaysInSoundPicker) { ExpectThatPickingPays("SoundPicker"); }

TEST_F(PickerTest, AnEarlyLessonsMistakesBringTheOrderAgainAndThenAGlow) {
  using enum LetterKey;
  using Sound = PhonemeKey;
  const std::vector sounds{Sound::S, Sound::A1, Sound::T, Sound::P};
  const GameWordsContent words{{S, A, T, P}, sounds, {}, {}, 3, 3};
  for (const auto& [scene, content] : {std::pair<const char*, LiteracyContent>("PicturePicker", words),
                                       {"WordPicker", words},
                                       {"SoundPicker", LumaglyphCharactersContent{sounds}}}) {
    SCOPED_TRACE(scene);
    OpenInLesson(scene, TandrelDatabase::MinigameLessonStep{.literacyContent = content});
    ASSERT_TRUE(WaitForBiscuits());
    const PickerSelectionUI::Displays served = biscuits();
    EXPECT_EQ(served.size(), 3u);
    for (const bool glows : {false, true}) {
      const Ref<SelectionDisplay> wrong = Wrong();
      Pick(wrong);
      const Ref<AudioSource> voice = AudioChannel::GetVOXAudioSource(1);
      EXPECT_TRUE(voice->isPlaying());
      EXPECT_EQ(voice->clip(), wrong->gameElement ? wrong->gameElement->audio : SoundOf(wrong->phonemeKey));
      Pick(Right());  // a bounce
      EXPECT_TRUE(RunUntil([&] { return game->flow->roundPrompt->isCurrent(); }));
      ASSERT_TRUE(WaitForBiscuits());
      EXPECT_EQ(biscuits(), served);
      EXPECT_EQ(Right()->isGlowing(), glows);
    }
    Pick(Right());
    ASSERT_TRUE(WaitForBiscuits());
    EXPECT_FALSE(served.front());
    EXPECT_FALSE(Right()->isGlowing());
  }
}

TEST_F(PickerTest, ForWhoWaitsToBeToldTheRightBiscuitGlowsAfterTheSecondHelp) {
  Open("NarrativeWordPicker");
  ASSERT_TRUE(WaitForBiscuits());
  for (const bool glows : {false, true}) {
    ASSERT_TRUE(RunUntil([&] { return game->flow->helpScreen->isCurrent(); }, 60));
    Run(1);
    Press("yes");
    ASSERT_TRUE(RunUntil([&] { return game->flow->roundPrompt->isCurrent(); }));
    ASSERT_TRUE(WaitForBiscuits());
    EXPECT_EQ(Right()->isGlowing(), glows);
  }
}

TEST_F(PickerTest, OfTwoFingersOnTwoBiscuitsOnlyTheFirstToLetGoPicks) {
  Open("WordPicker");
  for (const bool isRightFirst : {false, true}) {
    ASSERT_TRUE(WaitForBiscuits());
    Finger first, second(1);
    second.Press(*(isRightFirst ? Wrong() : Right()));
    first.Press(*(isRightFirst ? Right() : Wrong()));
    first.Release();
    second.Release();
  }
  const auto stats = Finish();
  EXPECT_EQ(std::pair(stats.totalCorrectCount, stats.totalErrorCount), std::pair(1, 1));
}

TEST_F(PickerTest, ABiscuitThatIsDraggedToTheWalrusIsPickedUnlessItIsCovered) {
  Open("WordPicker");
  for (const bool isCovered : {true, false}) {
    isCovered ? RunUntil([&] { return Right() && !Right()->juice().isShown(); }) : WaitForBiscuits();
    Finger finger;
    finger.Press(*Right());
    finger.MoveTo({0, 2});
    finger.Release();
    Run(.1f);
    EXPECT_EQ(the<PickerGameLogic>().isAnswered(), !isCovered);
  }
}

TEST_F(PickerTest, AFingerThatSlidesFromOneBiscuitToAnotherPicksNeither) {
  Open("WordPicker");
  ASSERT_TRUE(WaitForBiscuits());
  Finger finger;
  finger.Press(*Wrong());
  finger.MoveTo(Finger::On(*Right()));
  finger.Release();
  Run(.1f);
  const auto stats = the<MinigameSession>().stats();
  EXPECT_EQ(std::pair(stats.totalCorrectCount, stats.totalErrorCount), std::pair(0, 0));
}

TEST_F(PickerTest, TheBoardSaysItsWordOnlyWhenItComesBackAndThatEarnsNothing) {
  const auto isSaid = [&] { return the<MinigameAudio>().runtimeVOX()->isPlaying(); };
  Open("PicturePicker");
  ASSERT_TRUE(RunUntil([&] { return game->flow->roundPrompt->isCurrent(); }));
  EXPECT_FALSE(RunUntil(isSaid, 3));
  ASSERT_TRUE(WaitForBiscuits());
  Press("Bell");
  EXPECT_TRUE(RunUntil(isSaid, 1));
  ASSERT_TRUE(WaitForBiscuits());
  Pick(Right());
  EXPECT_EQ(Finish().totalCorrectCount, 0);
}

TEST_F(PickerTest, TheBoardCoversThePicturesAndTheyComeBackOneByOne) {
  Open("PicturePicker");
  WaitForBiscuits();
  Press("Bell");
  Run(1);
  EXPECT_FALSE(biscuits().front()->juice().isShown());
  game->flow->roundPrompt->PopUntilRemoved();
  Run(.6f);
  EXPECT_TRUE(biscuits()[0]->juice().isShown());
  EXPECT_FALSE(biscuits()[1]->juice().isShown());
  Pick(biscuits()[1]);
  EXPECT_FALSE(the<MinigameInputCommitmentTracker>().userHasCommittedAnInput()) << "It is still covered";
}

TEST_F(PickerTest, AfterAPauseTheBiscuitsAreBackAndATapDuringTheOrderCounts) {
  Open("WordPicker");
  WaitForBiscuits();
  Press("Bell");
  game->flow->gamePause->Push();
  Run(1);
  EXPECT_FALSE(the<PickerSelectionUI>().isShown());
  game->flow->gamePause->PopUntilRemoved();
  Run(.1f);
  ASSERT_TRUE(game->flow->roundPrompt->isCurrent());
  Pick(Right());
  EXPECT_FALSE(the<PickerGameLogic>().isAnswered());
  EXPECT_TRUE(RunUntil([&] { return the<PickerGameLogic>().isAnswered(); }, 3));
}

TEST_F(PickerTest, ANarratedGameOffersItsChoicesAgainWithoutAnotherPrompt) {
  for (const char* scene : {"NarrativeWordPicker", "NarrativeSoundPicker"}) {
    SCOPED_TRACE(scene);
    Open(scene);
    int prompts = 0, rounds = 0;
    game->flow->roundPrompt->onVisit += [&] { ++prompts; };
    for (; WaitForBiscuits(); ++rounds) {
      Pick(Wrong());
      EXPECT_TRUE(AudioChannel::GetVOXAudioSource()->isPlaying());
      ASSERT_TRUE(WaitForBiscuits());
      Pick(Right());
    }
    EXPECT_GT(rounds, 0);
    EXPECT_EQ(prompts, rounds);
  }
}

TEST_F(PickerTest, ALessonsManyChoicesFitTheScreenAndNeedNoRecordings) {
  using namespace TandrelDatabase;
  using enum PhonemeKey;
  NarrativeMinigameLessonStep step;
  step.contents = std::vector{NarrativeMinigame::Content<PhonemeKey>{{S}, {{T}, {P}, {N}, {M}, {D}}}};
  OpenInLesson("NarrativeSoundPicker", step);
  ASSERT_TRUE(WaitForBiscuits());
  EXPECT_EQ(biscuits().size(), 6u);
  EXPECT_LT(Finger::On(*biscuits().back()).x, 8.2f);
  Pick(Wrong());
  ASSERT_TRUE(WaitForBiscuits());
  EXPECT_EQ(Right()->phonemeKey, S);
  Pick(Right());
  EXPECT_TRUE(RunUntil([&] { return stepsEnded == 1; }));
}

TEST_F(PickerTest, ComesToItsEndWhateverIsTouched) {
  unsigned seed = 0;
  for (const char* scene : {"PicturePicker", "SoundPicker", "NarrativeWordPicker"}) {
    SCOPED_TRACE(scene);
    Open(scene);
    for (int picks = 0; WaitForBiscuits(); ++picks) {
      Pick(Right());
      if (picks < 10) PlayWildly(5, ++seed);
    }
  }
}

}  // namespace Tandrel::Picker
