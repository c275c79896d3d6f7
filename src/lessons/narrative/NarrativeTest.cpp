#include <set>

#include "app-frame/audio/AudioEvent.h"
#include "engine/test/Finger.h"
#include "engine/ui/CanvasGroup.h"
#include "lessons/flow/Voyage.h"
#include "lessons/narrative/LetterFigure.h"
#include "lessons/narrative/LumaglyphCharacterAnimator.h"
#include "lessons/narrative/NarrativeHUD.h"
#include "lessons/narrative/NarrativeLessonStep.h"
#include "lessons/narrative/StoryPlaces.h"
#include "literacy/curriculum/LessonStep.h"
#include "literacy/lumaglyph/Lumaglyph.h"
#include "minigame/steps/LoadableAudioDirectory.h"
#include "minigame/test/MinigameTest.h"
#include "progress/LessonPosition.h"

namespace Tandrel::Lessons {

using enum Narrative::Variant::Type;
using Keys = std::vector<std::string>;
using Shown = Narrative::Selection;

class NarrativeTest : public MinigameTest {
 protected:
  static AssetKey Key(const std::string& sound) { return {"phonemes", sound, 1}; }
  static Narrative::Content Line(const std::string& sound, std::optional<Narrative::Variant> variant = {}) {
    return {.audioKey = Key(sound), .variant = variant};
  }

  void Tell(std::vector<Narrative::Content> lines, Shown shown = {}) {
    const TandrelDatabase::LessonStep story(TandrelDatabase::NarrativeLessonStep{shown, lines});
    LessonPosition::isLessonRunning->value(true);
    Await(lessonAudioDirectory->LoadAudios(story.GetAssetKeySet()));
    Play("Narrative" + story.selectionString());
    const auto step = FindAny<NarrativeLessonStep>();
    step->onPlayStart += [this](AssetKey key, auto) { _heard.push_back(key.keyEvent); };
    step->onPlayStart += [this](AssetKey key, auto) { lastVersion = key.version; };
    step->onApplause += [this] { _heard.push_back("applause"); };
    step->SetLessonStepData(story);
  }

  static NarrativeHUD& hud() { return *FindAny<NarrativeHUD>(); }
  static bool AreButtonsOffered() {
    return hud().isActiveAndEnabled() && hud().canvasGroup()->interactable();
  }
  static bool IsStarOffered() { return hud().optional->isActiveAndEnabled(); }
  static bool HasEnded() { return !lessonStepVariable->value(); }

  /// What is heard from that tap until the buttons are back.
  Keys After(const std::string& button = "") {
    if (!button.empty()) Press(button);
    EXPECT_TRUE(RunUntil([] { return AreButtonsOffered() || HasEnded(); }));
    Run(.5f);
    return std::exchange(_heard, {});
  }

  int lastVersion = 0;

 private:
  Keys _heard;
};

TEST_F(NarrativeTest, EachVariantOfALineHasItsWayOn) {
  Tell({Line("s"), Line("t", {{.type = Applause}}),
        Line("p", {{.type = Optional, .optionalAudioKey = Key("m")}}),
        Line("n", {{.type = Choice, .choice1AudioKey = Key("b"), .choice2AudioKey = Key("d")}}),
        Line("f", {{.type = Choice, .choice1AudioKey = Key("g"), .choice2AudioKey = Key("h")}}),
        Line("z", {{.type = Applause}})});
  EXPECT_FALSE(AreButtonsOffered());
  const struct {
    const char* button;
    Keys heard;
    bool offersStar;
  } turns[] = {{"", {"s"}, false},
               {"Again", {"s"}, false},
               {"Next", {"t", "applause", "p"}, true},
               {"Star", {"m"}, false},
               {"Again", {"m"}, false},
               {"Next", {"n"}, true},
               {"Next", {"b"}, false},
               {"Next", {"f"}, true},
               {"Star", {"h"}, false},
               {"Next", {"z", "applause"}, false}};
  for (const auto& [button, heard, offersStar] : turns) {
    ASSERT_EQ(After(button), heard);
    EXPECT_EQ(IsStarOffered(), offersStar) << heard.back();
  }
  EXPECT_FALSE(HasEnded());
  Press("Next");
  EXPECT_TRUE(HasEnded());
}

TEST_F(NarrativeTest, ASecondTapSkipsNoLine) {
  Tell({Line("s"), Line("m"), Line("t")});
  After();
  hud().next->Click();
  hud().next->Click();
  EXPECT_EQ(After(), Keys{"m"});
}

TEST_F(NarrativeTest, NoStoryStrandsTheLearner) {
  for (const auto& lines : {std::vector<Narrative::Content>(), {Line("unrecorded")}}) {
    Tell(lines);
    EXPECT_EQ(After(), Keys());
    EXPECT_EQ(After("Again"), Keys());
    Press("Next");
    EXPECT_TRUE(HasEnded());
  }
  EXPECT_EQ(TakeErrors(), 1);
}

TEST_F(NarrativeTest, ASetDoesNotRepeatItselfFromStoryToStory) {
  std::set<int> versions;
  for (int story = 0; story < 3; ++story) {
    Tell({{.audioKey = {"ship", "hello", 3}, .variant = {{.type = RandomSetWithApplause}}}});
    EXPECT_EQ(After(), (Keys{"hello", "applause"}));
    versions.insert(lastVersion);
  }
  EXPECT_EQ(versions, (std::set{1, 2, 3}));
}

TEST_F(NarrativeTest, TheCrewSpeakInVoicesOfTheirOwn) {
  using Voice = Narrative::Content::Voice;
  for (const auto& [voice, expected] :
       {std::pair(Voice::Main, "..."), {Voice::Second, "x.."}, {Voice::Fourth, "..x"}}) {
    Tell({{.audioKey = Key("s"), .voice = voice}});
    std::string balloons;
    for (const auto& shipmate : FindAll<Shipmate>())
      balloons += shipmate->object().children().back()->activeSelf() ? 'x' : '.';
    EXPECT_EQ(balloons, expected) << int(voice);
  }
}

/// A touched word speaks, which ends the applause before it.
TEST_F(NarrativeTest, ATouchOnTheWordDuringApplauseSkipsNoLine) {
  Tell({Line("b", {{.type = Applause}}), Line("t")}, {Shown::Type::Lumaglyph, GPCText::Parse("b-b/oy-o7")});
  const auto isApplauded = [] { return AssetOf<VOXAudioEvent>("Applause")->isPlaying(); };
  ASSERT_TRUE(RunUntil(isApplauded));
  Finger::Tap(FindAny<Lumaglyph>()->worldRect().Centre());
  app.Frame();
  EXPECT_TRUE(isApplauded());
  EXPECT_EQ(After(), (Keys{"b", "applause", "t"}));
}

TEST_F(NarrativeTest, WhatIsIntroducedStandsOnTheStage) {
  const auto figuresIn = [](const Component& star) {
    Keys names;
    for (const auto& figure : star.GetAllBelow<SkeletonAnimation>())
      names.push_back(figure->skeleton()->name);
    return names;
  };
  const auto written = [](const char* text) { return Shown{Shown::Type::Lumaglyph, GPCText::Parse(text)}; };

  Tell({Line("s")}, {.type = Shown::Type::LetterIntro, .letterKey = LetterKey::S});
  EXPECT_EQ(figuresIn(*FindAny<LetterFigure>()), Keys{"letter-s"});
  EXPECT_EQ(FindAny<LetterFigure>()->GetBelow<SkeletonAnimation>()->animation(), "talk");
  Tell({}, written("a-a2/e"));
  EXPECT_EQ(figuresIn(*FindAny<LetterFigure>()), (Keys{"letter-a", "letter-e"}));
  EXPECT_EQ(SpellingOf(written("a-a2/e")).grapheme, "a-e");
  Tell({}, written("b-b/oy-o7"));
  EXPECT_EQ(FindAny<Lumaglyph>()->text(), "boy");
  Tell({}, {.type = Shown::Type::LumaglyphCharacterIntro, .phonemeKey = PhonemeKey::ST});
  EXPECT_EQ(figuresIn(*FindAny<LumaglyphCharacterAnimator>()), (Keys{"sound-s", "sound-t"}));
  EXPECT_TRUE(Finger::Find("sound-st")) << "games ask for the pair by this face";
}

/// The name comes last in the line.
TEST_F(NarrativeTest, TheSoundsFriendIsPointedOutUntilItsNameIsSaid) {
  const AssetKey line{"friends", "s", 1};
  Tell({{.audioKey = line}}, {.type = Shown::Type::LetterIntro, .letterKey = LetterKey::S});
  Run(lessonAudioDirectory->Find(line)->length() * .85f);
  EXPECT_GT(FindAny<LetterFigure>()->object().Find("Body/Friend")->localScale().x, 1.2f);
}

TEST_F(NarrativeTest, TheAlphabetCanBeHeardAllRound) {
  Play("LetterPronunciation");
  const auto letter = [this] {
    return Run(.1f), FindAny<LetterFigure>()->GetBelow<SkeletonAnimation>()->skeleton()->name;
  };
  Press("back");
  EXPECT_EQ(letter(), "letter-z");
  for (char next = 'a'; next <= 'z'; ++next) {
    Press("next");
    EXPECT_EQ(letter().back(), next);
  }
}

}  // namespace Tandrel::Lessons
