#include "app-frame/audio/AudioChannel.h"
#include "engine/core/Scene.h"
#include "engine/physics/Collider.h"
#include "engine/test/Finger.h"
#include "engine/test/TestApp.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "literacy/lumaglyph/DelayedLumaglyph.h"
#include "literacy/lumaglyph/LumaglyphAddonScaler.h"
#include "literacy/lumaglyph/LumaglyphLayoutContainer.h"
#include "literacy/lumaglyph/SayOnTouch.h"

namespace Zelmor {
namespace {

constexpr const char *ship = "sh-sh/i-i1/p-p", *phrase = "a-a1/t-t s-s/ea-e2";

struct LumaglyphTest : TestApp {
  static LumaglyphPhoneme& Cue(Ref<Lumaglyph> text, size_t gpc, size_t sound = 0) {
    return *text->gpcs().at(gpc).phonemes.at(sound);
  }
  void Tap(Vec3 place) {
    finger.Press(place.xy());
    finger.Release();
  }

  Ref<Scene> scene = app.scenes.Create("Words");
  Finger finger;
};

TEST_F(LumaglyphTest, CuesStandAboveFirstLettersAlikeInTheFieldAndOnACanvas) {
  const auto inField = scene->Add<Lumaglyph>(ship), onCanvas = scene->Add<Canvas>()->Add<Lumaglyph>(ship);
  app.Frame();
  for (const auto& word : {inField, onCanvas}) {
    ASSERT_EQ(word->gpcs().size(), 3);
    EXPECT_EQ(word->gpcs()[1].grapheme.startIndex(), 2);
    EXPECT_EQ(word->gpcs()[0].grapheme.color(), Theme::together);
    EXPECT_EQ(Cue(word, 0).picture()->name, "sound-sh");
    const Rect s = InWorld(word->object(), word->characters()[0].rect), cue = Cue(word, 0).worldRect();
    EXPECT_NEAR(cue.Centre().x, s.Centre().x, 1e-3);
    EXPECT_NEAR(cue.min.y, s.max.y + .09f, 1e-3);
    EXPECT_NEAR(cue.Width(), inField->SizeOf("a").x * .87f, 1e-2);
  }
}

TEST_F(LumaglyphTest, NeighboursThatEachMakeOneSoundDifferInColour) {
  const auto text = scene->Add<Lumaglyph>("y-y/e-e1/ll-l/ow-o2 sh-sh/ee-e2/p-p");
  app.Frame();
  const auto colour = [&](int index) { return text->gpcs().at(index).grapheme.color(); };
  EXPECT_NE(colour(2), colour(3));
  EXPECT_NE(colour(5), colour(6));
  EXPECT_EQ(colour(2), colour(5)) << "Every word begins anew";
}

TEST_F(LumaglyphTest, CuesCoverNeitherEachOtherNorTheLineAbove) {
  for (const float factor : {.34f, .6f}) {
    const auto text = scene->Width(6).Add<Lumaglyph>("l-l/i-i1/l-l/i-i1/t-t i-i1/l-l/l-l/i-i1 f-f/i-i1/t-t");
    text->phonemeContainerScaleFactor = factor;
    app.Frame();
    ASSERT_GT(Cue(text, 0).place().min.y, text->gpcs().back().phonemes[0]->place().max.y);
    for (const LumaglyphGPC& one : text->gpcs()) {
      if (!one.phonemes[0]->isPhonemeKeyValid()) continue;
      const Rect cue = one.phonemes[0]->place().Grown(-1e-3f);
      EXPECT_NEAR(cue.Centre().x, one.grapheme.place().Centre().x, cue.Width() * .36f);
      for (const LumaglyphGPC& other : text->gpcs()) {
        EXPECT_FALSE(&one != &other && cue.Overlaps(other.phonemes[0]->place()));
        EXPECT_FALSE(cue.Overlaps(other.grapheme.place()));
      }
    }
  }
}

TEST_F(LumaglyphTest, ItDrawsAnewOnceForAChangeAndNeverWithout) {
  const auto word = scene->Add<Canvas>()->Add<Lumaglyph>();
  const auto shared = GPCTextObject::Create(GPCText::Parse(ship));
  int refreshes = 0;
  word->onRefresh += [&] { ++refreshes; };
  const auto refreshesSince = [&] {
    Run(.1f);
    return std::exchange(refreshes, 0);
  };
  word->gpcTextObject(shared);
  EXPECT_EQ(refreshesSince(), 1);
  word->gpcTextObject(shared);
  word->object().localPosition({300, 0});
  word->phonemeContainerAlpha(1.7f);
  EXPECT_EQ(refreshesSince(), 0);
  EXPECT_NEAR(word->worldRect().Centre().x, 3, .1);
  EXPECT_EQ(Cue(word, 0).alpha(), 1);

  const Ref<LumaglyphPhoneme> first = Cue(word, 0), third = Cue(word, 2);
  shared->gPCText = GPCText::Parse("a-a1/t-t");
  EXPECT_EQ(refreshesSince(), 1);
  EXPECT_EQ(first->phonemeKey(), PhonemeKey::A1);
  EXPECT_FALSE(third);

  assets().Release(shared);
  LumaglyphModifiers::visible->isGraphemeVisible(false);
  EXPECT_EQ(refreshesSince(), 1);
  EXPECT_EQ(word->text(), "at");
  EXPECT_FALSE(word->characters()[0].isVisible);

  word->SetActive(false);
  EXPECT_EQ(refreshesSince(), 0);
  EXPECT_FALSE(first);
  EXPECT_TRUE(word->characters()[0].isVisible);
}

TEST_F(LumaglyphTest, ColoursReachLettersAndCuesAtOnceAndLast) {
  const auto word = scene->Add<Lumaglyph>(ship);
  const Color red{1, 0, 0, 1};
  word->SetColor(red);
  word->SetAlpha(.5f);
  word->phonemeContainerMaterial({.grey = .5f, .isLight = true});
  for (int draws = 0; draws < 2; ++draws, word->Refresh()) {
    EXPECT_EQ(word->color, red.Alpha(.5f));
    EXPECT_EQ(Cue(word, 0).color, red.Alpha(.5f));
    EXPECT_EQ(Cue(word, 2).Get<GreyscaleGroup>()->amount, .5f);
    EXPECT_TRUE(Cue(word, 2).isLight);
  }

  LumaglyphGPC& sh = word->gpcs()[0];
  sh.SetColor(white);
  sh.SetAlpha(.25f);
  EXPECT_EQ(sh.grapheme.color(), white.Alpha(.25f));
  EXPECT_EQ(Cue(word, 0).color, white.Alpha(.25f));
  EXPECT_EQ(Cue(word, 1).color, red.Alpha(.5f));
}

TEST_F(LumaglyphTest, CuesFollowLettersThatALayoutMovesBeforeTheFrameIsDrawn) {
  const auto box = scene->Add<Canvas>()->Size(1000, 400).Add<LumaglyphLayoutContainer>(
      GPCText::Parse(ship), Theme::reading, Align::Start);
  app.Frame();
  box->rect().size.x = 600;
  app.Frame();
  EXPECT_NEAR(Cue(box->lumaglyph, 0).place().Centre().x, box->lumaglyph->characters()[0].rect.Centre().x, .1);
  EXPECT_NEAR(box->lumaglyph->worldRect().Centre().y, 0, 1e-3);
  EXPECT_GE(box->Measure(0).y, box->lumaglyph->place().Height());
}

TEST_F(LumaglyphTest, ALoneLetterHasItsSoundsAroundIt) {
  const auto letter = scene->Add<Lumaglyph>();
  letter->drawMode = LumaglyphDrawModes::letter;
  letter->modifier = LumaglyphModifiers::asterisks;
  for (const auto& [text, sides] : {std::pair("b", "T"), {"ab", "LR"}, {"Y", "LTR"}, {"7", ""}, {"", ""}}) {
    letter->text(text);
    letter->Refresh();
    letter->Refresh();
    EXPECT_EQ(letter->rawText(), text);
    EXPECT_EQ(letter->text(), std::string(text).substr(0, 1));
    std::string found;
    for (const LumaglyphGPC& gpc : letter->gpcs()) {
      for (const auto& cue : gpc.phonemes) {
        const Rect place = cue->place(), own = gpc.grapheme.place();
        found += place.min.y > own.max.y   ? 'T'
                 : place.max.x < own.min.x ? 'L'
                 : place.min.x > own.max.x ? 'R'
                                           : '?';
      }
    }
    EXPECT_EQ(found, sides) << text;
  }
}

TEST_F(LumaglyphTest, TextsWhoseLettersDontMatchTheirGraphemesDoNoHarm) {
  for (const char* gpcs : {" a-a1", "-b/-c", "<b>-b/x-x/</b>-b"}) {
    const auto word = scene->Add<Lumaglyph>(gpcs);
    EXPECT_EQ(word->gpcs().size(), GPCText::Parse(gpcs).count());
    EXPECT_LT(word->worldRect().Width(), 8);
  }
}

TEST_F(LumaglyphTest, AddOnsFitTheUnscaledTextAndOnlyExcludedCuesGiveUpTheirRoom) {
  const auto word = scene->At({2, 0}).Add<Lumaglyph>(ship);
  const Rect whole = word->worldRect();
  const auto box = scene->Add<BoxCollider>();
  const auto scaler = word->Attach<LumaglyphAddonScaler>();
  scaler->addOns = {box->object()};
  scaler->padding = {.2f, .2f};
  word->object().localScale(.5f);
  word->modifier = LumaglyphModifiers::cuesHidden;
  app.Frame();
  EXPECT_FALSE(Cue(word, 0).object().activeSelf());
  EXPECT_LT(Length(box->bounds().max - whole.Grown(.1f).max), 1e-3);
  word->modifier = LumaglyphModifiers::lettersOnly;
  app.Frame();
  EXPECT_NEAR(box->size().y, word->characters()[0].rect.Height() + .2f, 1e-3);
}

TEST_F(LumaglyphTest, DelayedCuesWaitThroughAPauseAndShowWhenSwitchedOff) {
  const auto word = scene->Add<Lumaglyph>(ship);
  const auto delayed = word->Attach<DelayedLumaglyph>();
  Run(2);
  delayed->Pause();
  Run(5);
  EXPECT_EQ(Cue(word, 0).alpha(), 0);
  delayed->Resume();
  Run(3);
  EXPECT_NEAR(Cue(word, 0).alpha(), .5, .02);
  delayed->Play();
  Run(4);
  EXPECT_NEAR(Cue(word, 0).alpha(), .25, .02);
  delayed->Stop();
  EXPECT_EQ(Cue(word, 0).alpha(), 1);
  delayed->Play();
  delayed->enabled(false);
  delayed->Play();
  Run(1);
  EXPECT_EQ(Cue(word, 0).alpha(), 1);
}

TEST_F(LumaglyphTest, EachTouchedWordOfAParagraphFadesInOnce) {
  const auto text = scene->Add<Lumaglyph>(phrase);
  text->phonemeContainerAlpha(0);
  const auto paragraph = text->Attach<DelayedLumaglyphParagraph>();
  paragraph->Play(7);
  Tap(text->gpcs()[0].grapheme.worldPosition());
  Run(2);
  Tap(text->gpcs()[3].grapheme.worldPosition());
  paragraph->Pause();
  Run(9);
  paragraph->Resume();
  Run(4);
  text->Refresh();
  EXPECT_NEAR(Cue(text, 1).alpha(), .75, .03);
  EXPECT_NEAR(Cue(text, 4).alpha(), .25, .03);
  paragraph->Stop();
  EXPECT_EQ(Cue(text, 4).alpha(), 1);
  Tap(text->gpcs()[0].grapheme.worldPosition());
  Run(3.5f);
  EXPECT_EQ(Cue(text, 0).alpha(), 1);
}

TEST_F(LumaglyphTest, ATouchedWordIsSoundedOutUntilAnotherSpeaks) {
  const auto text = scene->Add<Lumaglyph>(phrase), other = scene->At({0, 3}).Add<Lumaglyph>(ship);
  text->Attach<SayOnTouch>();
  other->Attach<SayOnTouch>();
  std::vector<std::string> said;
  AudioChannel::onVOXStartPlay() +=
      {text, [&](Ref<VOXAudioEvent> voice) { said.push_back(voice->clips[0]->name()); }};
  Tap(Cue(other, 0).worldPosition());
  Tap(Cue(text, 4).worldPosition());
  Run(3);
  EXPECT_EQ(said,
            (std::vector<std::string>{"phonemes.sh.1.en-GB", "phonemes.s.1.en-GB", "phonemes.e2.1.en-GB"}));
}

TEST_F(LumaglyphTest, AWordSpeaksAtThePressUnlessAPageCanBeScrolledFromIt) {
  int said = 0;
  AudioChannel::onVOXStartPlay() += {scene->Add("Ear"), [&] { ++said; }};
  for (const bool isLong : {false, true}) {
    SCOPED_TRACE(isLong);
    const auto page = scene->Add<Canvas>()->Size(900, 600).Add<ScrollView>();
    for (int lines = isLong ? 9 : 1; lines > 0; --lines)
      page->Add<LumaglyphLayoutContainer>(GPCText::Parse(ship), 150.f)->lumaglyph->Attach<SayOnTouch>();
    app.Frame();
    ASSERT_EQ(page->canScroll(), isLong);
    const Vec2 word = Cue(page->GetBelow<Lumaglyph>(), 0).worldPosition().xy();
    finger.Press(word);
    EXPECT_EQ(std::exchange(said, 0), isLong ? 0 : 1);
    finger.MoveTo(word - Vec2{0, 1});
    finger.Release();
    EXPECT_EQ(said, 0);
    if (isLong) Tap(Cue(page->GetBelow<Lumaglyph>(), 0).worldPosition());
    EXPECT_EQ(std::exchange(said, 0), isLong ? 1 : 0);
    page->GetAbove<Canvas>()->object().Destroy();
  }
}

}  // namespace
}  // namespace Zelmor
