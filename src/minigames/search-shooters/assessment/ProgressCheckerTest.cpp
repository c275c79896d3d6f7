#include <set>

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/scenery/GrownUpsButton.h"
#include "engine/data/Format.h"
#include "engine/test/Finger.h"
#include "foundation/collections/ListExtensions.h"
#include "literacy/phonics/Neighbours.h"
#include "literacy/words/Words.h"
#include "minigame/models/MinigameCorrectnessCounter.h"
#include "minigame/test/MinigameTest.h"
#include "minigames/search-shooters/assessment/Section.h"
#include "minigames/search-shooters/assessment/alphabet/AlphabetAwarenessLogic.h"
#include "minigames/search-shooters/assessment/office/Elements.h"
#include "minigames/search-shooters/assessment/phonemes/PhonemicAwarenessGameLogic.h"
#include "minigames/search-shooters/assessment/words/GameWordReadingLogic.h"
#include "progress/SessionData.h"

namespace Tandrel::ReadingAssessor {

namespace {

const std::string sections[] = {"AlphabetAwareness", "PhonemicAwareness", "WordReading",
                                "NonsenseWordReading"};

/// Its children go by what is shown and said, and never by what the rules hold to be right. The guesser
/// always says yes, or takes the last stamp.
class ProgressCheckerTest : public MinigameTest {
 protected:
  enum Child { Reader, FirstLetters, Guesser, AlwaysWrong };

  static Ref<GameWordsGridUI> grid() { return FindAny<GameWordsGridUI>(); }
  static Ref<RubberStamps> stamps() { return FindAny<RubberStamps>(); }
  static Ref<EnvelopeUI> envelope() { return FindAny<EnvelopeUI>(); }
  static bool IsQuiet() { return !AudioChannel::GetVOXAudioSource()->isPlaying(); }
  bool isLetters() const { return game->info->id == "AlphabetAwareness"; }
  bool canPick() const { return grid() && grid()->isOpen(); }
  bool canStamp() const { return stamps() && stamps()->isOpen() && IsInteractable(stamps()->object()); }
  SectionResult result() const { return SectionResults()[game->info->id]; }

  /// Notes the recordings that are played, and the sound that the last question was about.
  void Hear() {
    _heard.clear();
    AudioChannel::onVOXStartPlay() += {game, [this](Ref<VOXAudioEvent> voice) {
                                         if (voice == the<MinigameAudio>().runtimeVOX())
                                           _heard.push_back(voice->clips.at(0));
                                         const std::string& key = voice->name();
                                         if (key == "post-sounds.first.1") askedSound = 0;
                                         if (key == "post-sounds.middle.1") askedSound = 1;
                                         if (key == "post-sounds.last.1") askedSound = 2;
                                       }};
  }
  void Begin(const std::string& scene, Tutorial tutorial = WithoutTutorial) {
    Open(scene, tutorial, [&] { Hear(); });
  }

  /// The word that was said last, or so many before.
  const GameWord& Heard(int before = 0) const {
    const std::string clip = ItemAt(_heard, std::ssize(_heard) - 1 - before)->name();
    for (const GameWordsDirectory* list : {&Words(), WordsAt("nonsense-gamewords.en")}) {
      for (const GameWord& word : list->words()) {
        if (clip.starts_with("wordaudios." + word.key + ".")) return word;
      }
    }
    throw ArgumentError(clip + " is no word");
  }

  /// Presses whatever only leads on, until an answer is due. False when the game is over.
  bool WaitForQuestion(float readingSeconds = 1) {
    int frames = 0;
    const bool hasCome = RunUntil(
        [&] {
          if (isOver()) return true;
          if (game->flow->onBoardingEnd->isCurrent()) game->flow->onBoardingEnd->Next();
          if (envelope() && envelope()->nextButton->isActiveAndEnabled()) {
            Run(readingSeconds);
            if (!isOver()) envelope()->nextButton->Click();
          }
          const auto answers = FindAny<GameWordReadingUI>();
          if (answers && answers->isShown() && answers->nextButton->isActiveAndEnabled())
            answers->nextButton->Click();
          frames = (canPick() || canStamp()) && IsQuiet() ? frames + 1 : 0;
          return frames > 30;
        },
        60);
    EXPECT_TRUE(hasCome) << game->info->id << " is stuck at " << game->flow->current()->object().name();
    return hasCome && !isOver();
  }

  void Answer(Child child) {
    if (canPick()) return Pick(child);
    Finger::Tap(*stamps()->button(SaysYes(child)));
    Run(.1f);
  }

  void Pick(Child child) {
    std::vector<Ref<GridButton>> buttons = grid()->buttons();
    std::erase_if(buttons, [&](const Ref<GridButton>& button) {
      const std::string shown = button->gameElement()->gPCText.text();
      if (child == Guesser) return button != grid()->buttons().back();
      if (!isLetters() && child == FirstLetters) return shown[0] != envelope()->word()[0];
      const bool fits =
          isLetters() ? Last(_heard) == ClipOf("letter-names." + shown + ".1") : shown == envelope()->word();
      return fits == (child == AlwaysWrong);
    });
    Finger::Tap(*RandomItem(buttons));
    Run(.1f);
  }

  bool SaysYes(Child child) const {
    const bool isAboutSounds = !envelope();
    if (child == Guesser) return true;
    if (child == FirstLetters && isAboutSounds && askedSound > 0) return Random::Value() < .5f;
    const bool isSame = isAboutSounds ? SpokenWord(Heard(1))->sounds().at(askedSound) ==
                                            SpokenWord(Heard())->sounds().at(askedSound)
                        : child == FirstLetters ? Heard().key[0] == envelope()->word()[0]
                                                : Heard().key == envelope()->word();
    return isSame != (child == AlwaysWrong);
  }

  /// Every child gets a second try right, which the sheet must not count.
  void PlayToTheEnd(Child child) {
    for (bool isRetry = false; WaitForQuestion();) {
      const int errors = the<MinigameCorrectnessCounter>().totalErrorEventCount();
      Answer(isRetry ? Reader : child);
      isRetry = the<MinigameCorrectnessCounter>().totalErrorEventCount() > errors;
    }
  }

  /// From the post office's door to the sheet, and answers the share that was right in each section.
  std::vector<float> TakeCheck(Child child) {
    Play("ProgressChecker");
    Press("Start");
    std::vector<float> shares;
    for (const std::string& section : sections) {
      EXPECT_TRUE(RunUntil([&] { return app.scenes.active()->name() == section; })) << section;
      Enter(WithoutTutorial, [&] { Hear(); });
      PlayToTheEnd(child);
      const auto [asked, right, outOfTime] = result();
      RecordProperty(Format("child{0}.{1}", int(child), section), Format("{0} of {1}", right, asked));
      shares.push_back(float(right) / float(asked));
      Finish();
    }
    EXPECT_EQ(app.scenes.active()->name(), "ProgressSheet");
    return shares;
  }

  int askedSound = 0;

 private:
  AudioClips _heard;
};

TEST_F(ProgressCheckerTest, AReaderAChildOfFirstLettersAndAGuesserEndWithDifferentSheets) {
  EXPECT_EQ(TakeCheck(Reader), std::vector<float>(4, 1));
  Run(.5f);
  EXPECT_EQ(std::ranges::count(FindAll<Label>(), "16 asked, <b>16 right</b> at the first try",
                               [](const Ref<Label>& label) { return label->text(); }),
            2);
  for (const float seconds : {.2f, 3.2f}) {
    EXPECT_EQ(app.scenes.active()->name(), "ProgressSheet") << "a child's tap throws nothing away";
    Finger finger;
    finger.Press(*FindAny<GrownUpsButton>());
    Run(seconds);
    finger.Release();
  }
  Run(.5f);
  EXPECT_EQ(app.scenes.active()->name(), "ShipDashboard");

  const std::vector<float> firstLetters = TakeCheck(FirstLetters), guesser = TakeCheck(Guesser);
  EXPECT_EQ(firstLetters[0], 1);
  EXPECT_LT(guesser[0], .7f);
  EXPECT_LT(firstLetters[2] + firstLetters[3], 1.6f);
  EXPECT_LT(guesser[2] + guesser[3], 1.6f);
  EXPECT_LT(std::ranges::max(guesser), 1);
}

TEST_F(ProgressCheckerTest, WhoAlwaysSaysYesOrTakesTurnsGetsAboutHalfRight) {
  for (const char* section : {"PhonemicAwareness", "NonsenseWordReading"}) {
    Begin(section);
    PlayToTheEnd(Guesser);
    EXPECT_LE(std::abs(result().asked - 2 * result().rightAtFirstTry), 3) << section;
  }
  int changes = 0;
  bool last = true;
  for (int rounds = 0; rounds < 1000; ++rounds) {
    const bool isYes = the<SectionLogic>().DrawYes();
    changes += isYes != std::exchange(last, isYes);
  }
  EXPECT_LT(changes, 650);
}

TEST_F(ProgressCheckerTest, ItChangesNothingInTheLearnersRecordButItsOwnGames) {
  auto& session = TandrelBackend::lessonSessionData->session.emplace("", 0, 0);
  session.ReportMinigameResult(
      {.lessonStamp = {2, 3, 1}, .minigameId = "Pinball", .literacyAdaptiveness = .4f});
  const std::string before = session.ToJSON().ToJSONText();
  TakeCheck(Reader);
  EXPECT_EQ(session.medianLiteracyAdaptiveness(), .4f);
  for (const std::string& section : sections) session.minigameSessionDirectory.Remove(section);
  EXPECT_EQ(session.ToJSON().ToJSONText(), before);
}

TEST_F(ProgressCheckerTest, EachTutorialOutlastsWaitingAndMistakesAndCountsNothing) {
  const std::vector<bool> soundAnswers{false, true, true};
  for (const std::string& section : sections) {
    SCOPED_TRACE(section);
    Begin(section, WithTutorial);
    const bool isAboutSounds = section == "PhonemicAwareness";
    for (int question = 0; WaitForQuestion() && game->info->isOnboardingDue(); ++question) {
      ASSERT_LT(question, 3);
      if (question == 0) Run(12);
      for (const Child child : {AlwaysWrong, Reader}) {
        ASSERT_TRUE(WaitForQuestion());
        if (child == Reader) EXPECT_TRUE(IsHandShown());
        if (!isAboutSounds) {
          Answer(child);
          continue;
        }
        Finger::Tap(*stamps()->button(soundAnswers[question] == (child == Reader)));
        Run(.1f);
      }
    }
    EXPECT_TRUE(game->flow->roundStart->isOnStack());
    EXPECT_EQ(result().asked, 0);
    EXPECT_FALSE(the<SectionLogic>().isDone());
  }
}

TEST_F(ProgressCheckerTest, TheSandglassRunsOnlyWhileTheChildCanAnswer) {
  Begin("AlphabetAwareness", WithTutorial);
  const auto& logic = the<AlphabetAwarenessLogic>();
  logic.roundTimer->timerText = game->Add<Label>("", Theme::body);
  RunUntil([&] { return canPick(); });
  EXPECT_EQ(logic.roundTimer->secondsLeft(), 6);
  WaitForQuestion();
  Run(.3f);
  EXPECT_EQ(logic.roundTimer->timerText->text(), ":05");
  Answer(Reader);

  ASSERT_TRUE(RunUntil([&] { return PassScreens(), game->flow->roundPrompt->isOnStack(); }));
  EXPECT_FALSE(canPick()) << "The letter isn't named yet";
  WaitForQuestion();
  game->flow->gamePause->Push();
  Run(10);
  EXPECT_GT(logic.roundTimer->secondsLeft(), 5);
  EXPECT_EQ(grid()->canvasGroup()->alpha, 0);
  game->flow->gamePause->PopUntilRemoved();

  ASSERT_TRUE(RunUntil(IsHandShown)) << "Time has run out";
  EXPECT_EQ(logic.requiredScore, 12);
  Run(.5f);
  Answer(Reader);
  EXPECT_FALSE(IsHandShown());
  EXPECT_FALSE(RunUntil([] { return IsSaid("post-letters.question.1"); }, 4)) << "The help has ended";
  EXPECT_EQ(result().asked, 1);
  EXPECT_EQ(result().rightAtFirstTry, 0);

  WaitForQuestion();
  Answer(AlwaysWrong);
  EXPECT_EQ(result().outOfTime, 1);
  EXPECT_EQ(logic.requiredScore, 15);
  EXPECT_EQ(the<MinigameLives>().Get(0)->count(), 2);
}

TEST_F(ProgressCheckerTest, ARetryAsksForTheSoundThatIsJudgedAndTheLastLifeEndsTheSection) {
  Begin("PhonemicAwareness");
  const std::pair<Child, int> turns[] = {{Reader, 0},      {Reader, 0}, {AlwaysWrong, 0}, {Reader, 0},
                                         {AlwaysWrong, 2}, {Reader, 2}, {AlwaysWrong, 1}};
  for (const auto& [child, sound] : turns) {
    ASSERT_TRUE(WaitForQuestion());
    EXPECT_EQ(askedSound, sound);
    Answer(child);
  }
  EXPECT_TRUE(IsSaid("post.closing.1"));
  EXPECT_FALSE(WaitForQuestion());
  EXPECT_EQ(result().asked, 5);
  EXPECT_EQ(result().rightAtFirstTry, 2);
}

TEST_F(ProgressCheckerTest, AStampThatIsDraggedToTheLetterHasAnswered) {
  for (const char* section : {"AlphabetAwareness", "PhonemicAwareness"}) {
    Begin(section);
    ASSERT_TRUE(WaitForQuestion());
    Finger finger;
    finger.Press(canPick() ? *grid()->buttons().front() : *stamps()->button(true));
    finger.MoveTo({-4.5f, -1});
    finger.Release();
    Run(.1f);
    EXPECT_EQ(result().asked, 1) << section;
  }
}

TEST_F(ProgressCheckerTest, AWordsAnswerIsShownFromTheSecondMistakeOnAndItsQuestionCanBeRepeated) {
  Begin("WordReading");
  ASSERT_TRUE(RunUntil([] { return envelope()->nextButton->isActiveAndEnabled(); }));
  envelope()->nextButton->Click();
  Run(.1f);
  EXPECT_TRUE(game->flow->roundPrompt->isOnStack()) << "Nobody has read the word yet";

  WaitForQuestion();
  Press("speaker");
  EXPECT_TRUE(RunUntil([] { return IsSaid("post-words.question.1"); }, 1));
  EXPECT_FALSE(canStamp());

  WaitForQuestion();
  Answer(AlwaysWrong);
  WaitForQuestion();
  EXPECT_TRUE(envelope()->isWordShown());
  EXPECT_FALSE(IsHandShown());
  Answer(Reader);

  WaitForQuestion();
  ASSERT_TRUE(canPick());
  Answer(AlwaysWrong);
  WaitForQuestion();
  EXPECT_TRUE(IsHandShown());
  Answer(Reader);
  EXPECT_FALSE(IsHandShown());
  EXPECT_EQ(the<WordReadingLogic>().roundsScoreHasBeenConsistent, 4);
}

TEST_F(ProgressCheckerTest, ThePrintFollowsTheReading) {
  struct Turn {
    float seconds;
    Child child;
    float fontSize;
  };
  Begin("EyeTracking");
  for (const Turn& turn : {Turn{4, Reader, 200},
                           {2, Reader, 100},
                           {2, Reader, 50},
                           {2, Reader, 25},
                           {2, Reader, 20},
                           {4, AlwaysWrong, 25},
                           {0, AlwaysWrong, 25},
                           {0, Reader, 25},
                           {2, Reader, 25},
                           {4, Reader, 25 / 1.05f},
                           {2, AlwaysWrong, 25 / 1.05f * 1.15f}}) {
    ASSERT_TRUE(WaitForQuestion(turn.seconds));
    Answer(turn.child);
    EXPECT_FLOAT_EQ(envelope()->plainTextFontSize(), turn.fontSize);
  }
}

TEST_F(ProgressCheckerTest, NoWildFingerStopsASectionAndAnIdleChildIsLetGoInTime) {
  unsigned seed = Random::Range(0, 1000);
  for (const std::string& section : sections) {
    SCOPED_TRACE(section);
    Begin(section, WithTutorial);
    PlayWildly(60, ++seed);
    WaitForQuestion();
    Begin(section);
    PlayWildly(20, ++seed);
    if (WaitForQuestion()) Answer(Guesser);
    EXPECT_TRUE(RunUntil([&] { return isOver(); }, 190));
  }
  Begin("WordReading", WithTutorial);
  EXPECT_TRUE(RunUntil([&] { return isOver(); }, 240));
  Finish();
  EXPECT_EQ(app.scenes.active()->name(), "NonsenseWordReading");
}

TEST_F(ProgressCheckerTest, NoFirstLetterGivesAWordAwayAndNoneComesTwice) {
  for (const char* section : {"WordReading", "NonsenseWordReading"}) {
    Begin(section);
    std::set<std::string> asked;
    for (int rounds = 0; rounds < 17; ++rounds) {
      const Target round = the<MinigameContentProviderBase>().GetNextRoundElements().value().targets[0];
      const std::string word = round.target->gPCText.text();
      EXPECT_TRUE(round.target->audio && asked.insert(word).second) << word;
      EXPECT_EQ(round.decoys.size(), round.target->image ? 5u : 1u) << word;
      EXPECT_EQ(round.decoys[0]->gPCText.text()[0], word[0]) << word;
      EXPECT_TRUE(AreNeighbours(round.decoys[0]->gPCText, round.target->gPCText)) << word;
    }
  }
}

TEST_F(ProgressCheckerTest, ARoundHasSixLettersUpToYEachWithANameOfItsOwn) {
  Begin("AlphabetAwareness");
  std::set<std::string> names;
  for (int rounds = 0; rounds < 200; ++rounds) {
    const Target round = the<MinigameContentProviderBase>().GetNextRoundElements().value().targets[0];
    std::set letters{round.target->letterKey};
    for (const GameElementRef& decoy : round.decoys) {
      letters.insert(decoy->letterKey);
      names.insert(decoy->audio->name());
    }
    EXPECT_EQ(letters.size(), 6u);
    EXPECT_FALSE(letters.contains(LetterKey::Z));
  }
  EXPECT_EQ(names.size(), 25u);
}

TEST_F(ProgressCheckerTest, TwoWordsAlwaysShareOneSoundButNotAlwaysTheOneInQuestion) {
  Begin("PhonemicAwareness");
  for (int rounds = 0; rounds < 90; ++rounds) {
    the<PhonemicAwarenessGameLogic>().numberOfRoundsCompleted = rounds % 9;
    const Target pair = the<MinigameContentProviderBase>().GetNextRoundElements().value().targets[0];
    const PhonemeSequence left = pair.target->sounds(), right = pair.decoys[0]->sounds();
    EXPECT_EQ((left[0] == right[0]) + (left[1] == right[1]) + (left[2] == right[2]), 1)
        << pair.target->ToString() << " " << pair.decoys[0]->ToString();
  }
}

TEST_F(ProgressCheckerTest, ItsWordsAreFitForTheirSections) {
  const std::vector<GameWord>& names = WordsAt("nonsense-gamewords.en")->words();
  EXPECT_GE(names.size(), 40u);
  for (const GameWord& name : names) {
    const auto isNeighbour = [&](const GameWord& other) {
      return other.key[0] == name.key[0] && AreNeighbours(name.pronunciation, other.pronunciation);
    };
    EXPECT_TRUE(std::ranges::any_of(names, isNeighbour)) << name.key;
    EXPECT_FALSE(Words().Find(name.key)) << name.key;
  }
  for (const std::string& key : PhonemicAwarenessPairs::words) {
    const GameElementRef word = PicturedWord(Words()[key]);
    EXPECT_TRUE(word->image && word->audio && word->sounds().size() == 3) << key;
  }
}

}  // namespace

}  // namespace Tandrel::ReadingAssessor
