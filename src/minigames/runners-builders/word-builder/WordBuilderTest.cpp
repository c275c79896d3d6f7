#include "app-frame/audio/AudioChannel.h"
#include "engine/test/Finger.h"
#include "engine/ui/TextField.h"
#include "foundation/collections/ListExtensions.h"
#include "literacy/curriculum/LessonStep.h"
#include "minigame/test/MinigameTest.h"
#include "minigame/ui/SoundingOut.h"
#include "minigame/ui/screens/MinigameRoundEndUI.h"
#include "minigames/runners-builders/word-builder/WordBuilderControllers.h"

namespace Tandrel::WordBuilder {

class WordBuilderTest : public MinigameTest {
 protected:
  WordBuilderGameLogic& logic() const { return the<WordBuilderGameLogic>(); }

  /// One that the word needs elsewhere, if there is one.
  Ref<WordBuilderCard> WrongCard() const {
    Ref<WordBuilderCard> wrong;
    for (const Ref<WordBuilderCard>& card : logic().handCards()) {
      if (card == logic().rightCard()) continue;
      if (!wrong || Contains(the<MinigameGPCBuilder>().gpcText(), card->gpcInfo())) wrong = card;
    }
    return wrong;
  }

  /// What hangs on the line.
  std::string Built() const {
    std::string word;
    for (const Ref<WordBuilderCard>& card : logic().correctWordCards()) word += card->gpcInfo().grapheme;
    return word;
  }

  /// Runs until a hand lies ready. False once the game is over.
  bool WaitForHand() {
    const auto isReady = [&] { return logic().rightCard() && logic().rightCard()->isInteractable(); };
    EXPECT_TRUE(RunUntil([&] { return !WaitForTask() || isReady(); }));
    if (isOver()) return false;
    Run(1);
    return true;
  }

  static void Pick(const Ref<WordBuilderCard>& card) {
    ASSERT_TRUE(card);
    Finger::Tap(*card);
  }

  void OpenWith(const std::string& word) {
    Open("WordBuilder");
    WaitForHand();
    logic().SetupRound({.targets = {{MakeGameElement({.gPCText = GPCText::Parse(word)})}}});
    the<MinigameLifecycle>().TaskSequenceStart(logic().taskSequenceCount());
  }
};

TEST_F(WordBuilderTest, IsPlayedToItsEnd) {
  Open("WordBuilder");
  int right = 0, wrong = 0;
  while (WaitForHand()) {
    const bool isWrong = (right + wrong) % 5 == 1;
    Pick(isWrong ? WrongCard() : logic().rightCard());
    ++(isWrong ? wrong : right);
  }
  EXPECT_TRUE(logic().isWordComplete());
  const auto stats = Finish();
  EXPECT_GT(right, 9);
  EXPECT_EQ(std::pair(stats.totalCorrectCount, stats.totalErrorCount), std::pair(right, wrong));
}

TEST_F(WordBuilderTest, TypedWordsAreBuiltInTurnAndEachStaysUntilTheChildGoesOn) {
  Play("OwnWordBuilder");
  const auto press = [&](const char* look) {
    Run(1.2f);
    Press(look);
  };
  for (const char* look : {"My own list", "Back to the choice", "My own list"}) press(look);
  for (const char* word : {"pig", "ship"}) {
    FindAny<TextField>()->text(word);
    press("Add");
  }
  press("Play with these");
  Enter();
  for (const char* word : {"pig", "ship", "pig"}) {
    do {
      ASSERT_TRUE(WaitForHand());
      Pick(logic().rightCard());
    } while (!RunUntil([&] { return logic().isWordComplete(); }, 1));
    ASSERT_TRUE(RunUntil([&] { return the<MinigameRoundEndUI>().isShown(); }));
    Run(3);
    EXPECT_EQ(Built(), word);
    Finger::Tap(*the<MinigameRoundEndUI>().nextButton);
  }

  Play("OwnWordBuilder");
  press("Surprise words");
  Enter();
  EXPECT_TRUE(WaitForHand());
}

TEST_F(WordBuilderTest, ReadingPaysInWordBuilder) {
  const auto followGlow = [&] { Pick(logic().rightCard()->isGlowing() ? logic().rightCard() : WrongCard()); };
  ExpectThatReadingPays("WordBuilder", {.reader = [&] { Pick(logic().rightCard()); },
                                        .stubborn = [&] { Pick(logic().handCards().front()); },
                                        .guesser = [&] { Pick(RandomItem(logic().handCards())); },
                                        .follower = followGlow,
                                        .waitForTurn = [&] { return WaitForHand(); }});
}

TEST_F(WordBuilderTest, ALessonsWordKeepsToWhatIsTaughtAndMistakesBringHelp) {
  using enum LetterKey;
  using Sound = PhonemeKey;
  const GameWordsContent taught{{S, A, T, P}, {Sound::S, Sound::A1, Sound::T, Sound::P}, {}, {}, 3, 3};
  OpenInLesson("WordBuilder", TandrelDatabase::MinigameLessonStep{.literacyContent = taught});
  ASSERT_TRUE(WaitForHand());
  const GameElementRef word = the<MinigameTargetGameElement>().targetGameElement();
  const WordBuilderGameLogic::Cards hand = logic().handCards();
  EXPECT_GE(hand.size(), 3u);
  for (const auto& card : hand) EXPECT_TRUE(Contains(taught.mainPhonemeKeySet, card->gpcInfo().phoneme));

  for (const bool glows : {false, true}) {
    Pick(WrongCard());
    EXPECT_TRUE(RunUntil([&] { return game->flow->roundPrompt->isCurrent(); }));
    WaitForHand();
    EXPECT_EQ(logic().handCards(), hand);
    EXPECT_EQ(logic().rightCard()->isGlowing(), glows);
  }
  while (!logic().isWordComplete() && WaitForHand()) Pick(logic().rightCard());
  EXPECT_EQ(Built(), word->gPCText.text());

  AudioClips heard, blended{SoundOf(word->gPCText[2].phoneme)};
  for (const GPC& piece : word->gPCText) blended.push_back(SoundOf(piece.phoneme));
  blended.push_back(word->audio);
  blended.erase(std::unique(blended.begin(), blended.end()), blended.end());
  const Ref<AudioSource> voice = AudioChannel::GetVOXAudioSource(1);
  EXPECT_TRUE(RunUntil([&] {
    if (voice->isPlaying() && (heard.empty() || heard.back() != voice->clip()))
      heard.push_back(voice->clip());
    return Built().empty();
  }));
  EXPECT_EQ(heard, blended);
}

TEST_F(WordBuilderTest, OddAndLongWordsHaveOneRightCardInEachHandAndFitTheLine) {
  for (const char* word : {"a-a1", "b-b/o-o1/b-b", "c-c/a-a2/k-c/e", "w-w/a-o1/s-z", "r-r/a-a1/bb-b/i-i1/t-t",
                           "l-l/igh-i2/t-t/n-n/i-i1/ng-ng"}) {
    SCOPED_TRACE(word);
    OpenWith(word);
    for (const GPC& piece : GPCText::Parse(word)) {
      ASSERT_TRUE(WaitForHand());
      const auto couldBeRight = [&](const Ref<WordBuilderCard>& card) {
        return SpellingEqualityComparer().Equals(card->gpcInfo(), piece);
      };
      EXPECT_EQ(std::ranges::count_if(logic().handCards(), couldBeRight), 1);
      EXPECT_GE(logic().handCards().size(), 3u);
      Pick(logic().rightCard());
    }
    Run(.7f);
    EXPECT_EQ(Built(), GPCText::Parse(word).text());
    float edge = WashingLine::left - .01f;
    for (const Ref<WordBuilderCard>& card : logic().correctWordCards()) {
      const Rect place = InWorld(card->object(), card->object().bounds);
      EXPECT_GT(place.min.x, std::exchange(edge, place.max.x));
    }
    EXPECT_LT(edge, WashingLine::right + .01f);
  }
}

TEST_F(WordBuilderTest, AnEarlyTapCountsButABounceDoesNot) {
  OpenWith("s-s/u-u1/n-n");
  WaitForHand();
  const Ref<WordBuilderCard> wrong = WrongCard();
  Pick(wrong);
  Pick(wrong);
  WaitForHand();
  Pick(wrong);
  Pick(logic().rightCard());
  EXPECT_EQ(Built(), "");
  EXPECT_TRUE(RunUntil([&] { return Built() == "s"; }, 10));
  EXPECT_EQ(Finish().totalErrorCount, 2);
}

TEST_F(WordBuilderTest, AMistakeJustAsTheHelpClosesKeepsNoFurtherHelpAway) {
  Open("WordBuilder");
  WaitForHand();
  game->flow->helpScreen->Push();
  Run(1);
  game->flow->helpScreen->PopUntilRemoved();
  Run(.02f);
  Pick(WrongCard());
  EXPECT_TRUE(RunUntil([&] { return game->flow->helpScreen->isCurrent(); }));
}

TEST_F(WordBuilderTest, TheTowelSaysTheWordAgain) {
  for (const Tutorial tutorial : {WithTutorial, WithoutTutorial}) {
    Open("WordBuilder", tutorial);
    WaitForHand();
    Press("Towel");
    Run(.1f);
    EXPECT_TRUE(game->flow->roundPrompt->isCurrent()) << tutorial;
  }
}

TEST_F(WordBuilderTest, TheTutorialShowsACardAgainToAChildWhoWaits) {
  do {
    Open("WordBuilder", WithTutorial);
    EXPECT_TRUE(RunUntil([] { return IsSaid("wordbuilder.instructions.1"); }));
    EXPECT_TRUE(logic().handCards().empty());
    EXPECT_TRUE(RunUntil(IsHandShown));
  } while (logic().taskSequenceCount() == 1);  // "ear" has no next card
  WaitForHand();
  Pick(WrongCard());
  WaitForHand();
  Pick(logic().rightCard());
  const std::string first = Built();
  EXPECT_TRUE(RunUntil([] { return IsSaid("wordbuilder.next.1"); }));
  WaitForHand();
  EXPECT_FALSE(IsHandShown());
  EXPECT_TRUE(RunUntil(IsHandShown));
  EXPECT_EQ(Built(), first);
  while (!logic().isWordComplete() && WaitForHand()) Pick(logic().rightCard());

  EXPECT_TRUE(RunUntil([] { return IsSaid("wordbuilder.end.1"); }));
  EXPECT_TRUE(WaitForTutorialEnd());
  EXPECT_TRUE(the<MinigameTargets>().allTargets().empty());
  EXPECT_TRUE(WaitForHand());
  EXPECT_TRUE(game->flow->roundStart->isCurrent());
}

TEST_F(WordBuilderTest, TheNarratedGameAsksForEachPieceAndReadsTheWord) {
  Open("NarrativeWordBuilder");
  const auto isHeard = [&](const Ref<AudioClip>& line) {
    return line && RunUntil([&] { return AudioChannel::GetVOXAudioSource()->clip() == line; }, 2);
  };
  const RoundElements word = the<MinigameContentProviderBase>().GetRoundElements(0).value();
  WaitForHand();
  Pick(WrongCard());
  EXPECT_TRUE(isHeard(word.targets[0].decoys.at(0)->audio));
  std::string pieces;
  for (size_t next = 1; next <= word.targets.size(); ++next) {
    WaitForHand();
    const Ref<WordBuilderCard> card = logic().rightCard();
    Pick(card);
    Pick(card);
    EXPECT_EQ(AudioChannel::GetVOXAudioSource(1)->clip(), SoundOf(card->gpcInfo().phoneme));
    EXPECT_FALSE(AudioChannel::GetVOXAudioSource()->isPlaying()) << "The card speaks for itself first";
    pieces += word.targets[next - 1].target->gPCText.text();
    EXPECT_TRUE(isHeard(next < word.targets.size() ? word.targets[next].target->audio : word.completedAudio))
        << pieces;
    EXPECT_TRUE(logic().handCards().empty()) << "The next hand waits for the end of its prompt";
  }
  EXPECT_EQ(Built(), pieces);
}

TEST_F(WordBuilderTest, ALessonsNarratedWordIsBuiltWithoutRecordingsOrDecoys) {
  using namespace TandrelDatabase;
  NarrativeMinigame::GPCSequence word;
  for (const GPC& piece : GPCText::Parse("a-a1/t-t")) word.subContents.push_back({{piece}});
  NarrativeMinigameLessonStep step;
  step.contents = std::vector{word, word};
  OpenInLesson("NarrativeWordBuilder", step);
  std::string picked;
  while (WaitForHand()) {
    picked += logic().rightCard()->gpcInfo().grapheme;
    Pick(logic().rightCard());
  }
  EXPECT_EQ(picked, "atat");
  EXPECT_TRUE(RunUntil([&] { return stepsEnded == 1; }));
}

TEST_F(WordBuilderTest, ComesToItsEndWhateverIsTouched) {
  unsigned seed = 0;
  for (const auto& [scene, tutorial] :
       {std::pair("WordBuilder", WithTutorial), {"NarrativeWordBuilder", WithoutTutorial}}) {
    SCOPED_TRACE(scene);
    Open(scene, tutorial);
    for (int picks = 0; WaitForHand(); ++picks) {
      Pick(logic().rightCard());
      if (picks < 14) PlayWildly(3, ++seed);
    }
  }
}

}  // namespace Tandrel::WordBuilder
