#include "engine/ui/Label.h"

#include "engine/data/Text.h"
#include "engine/test/TestApp.h"
#include "engine/ui/Layout.h"

namespace Engine {

class LabelTest : public TestApp {
 protected:
  Ref<Label> Show(const std::string& text, const TextStyle& style = {.size = 100}) {
    const Ref<Label> label = app.scenes.active()->Add<Label>(text, style);
    label->LayoutNow();
    return label;
  }
  LabelTest() {
    Play([](Scene&) {});
  }
};

static std::string Shown(const Label& label) {
  std::u32string shown;
  for (const TextCharacter& character : label.characters()) shown += character.code;
  return ToUTF8(shown);
}

TEST_F(LabelTest, TagsAreReadAndWhatOnlyLooksLikeOneIsShown) {
  const std::pair<const char*, const char*> cases[] = {
      {"a <b>big</b> <i>cat</i>", "a big cat"},
      {"<color=\"#E0552B\">red</color> <color=#e0552b>too</color>", "red too"},
      {"1 < 2 > 0 <c> <color=red> <color=\"#12\">", "1 < 2 > 0 <c> <color=red> <color=\"#12\">"},
      {"<color=#E0552B", "<color=#E0552B"},
      {"no colour ends here</color>", "no colour ends here</color>"},
  };
  for (const auto& [text, shown] : cases) EXPECT_EQ(Shown(*Show(text)), shown);

  const auto& characters = Show("a<color=#E0552B>b<color=#2C9CA6>c</color>d</color>e")->characters();
  EXPECT_EQ(characters[0].color, std::nullopt);
  EXPECT_EQ(characters[1].color, 0xE0552B_rgb);
  EXPECT_EQ(characters[2].color, 0x2C9CA6_rgb);
  EXPECT_EQ(characters[3].color, 0xE0552B_rgb);
  EXPECT_EQ(characters[4].color, std::nullopt);
}

TEST_F(LabelTest, EveryCharacterHasItsRectangleSideBySide) {
  const Ref<Label> label = Show("It\u2019s <b>well\u2011known</b> \u0283\u026Ap");
  const auto& characters = label->characters();
  ASSERT_EQ(characters.size(), 19u);
  for (size_t i = 1; i < characters.size(); ++i) {
    EXPECT_GT(characters[i].rect.Width(), 0) << i;
    EXPECT_NEAR(characters[i].rect.min.x, characters[i - 1].rect.max.x, 1e-4) << i;
    EXPECT_EQ(characters[i].rect.max.y, characters[0].rect.max.y);
  }
  EXPECT_NEAR(characters[0].rect.min.x, label->object().bounds.min.x, 1e-4);
  EXPECT_NEAR(characters[18].rect.max.x, label->object().bounds.max.x, 1e-4);
}

TEST_F(LabelTest, LinesBreakBetweenWordsAndLeaveNoneAlone) {
  const Ref<Label> label = Show("one two three four five six", {.size = 100});
  label->align = Align::Start;
  const float whole = label->object().bounds.Width();
  label->rect().size.x = whole * .88f;  // all but "six"
  label->LayoutNow();
  const auto& characters = label->characters();
  auto lineOf = [&](size_t word) {
    return characters[0].rect.max.y - characters[label->Words()[word].start].rect.max.y;
  };
  EXPECT_EQ(lineOf(3), 0);
  EXPECT_NEAR(lineOf(4), 1.3, 1e-4);
  EXPECT_NEAR(lineOf(5), 1.3, 1e-4);
  EXPECT_EQ(label->WordAt(characters[label->Words()[4].start].rect.Centre()), 4);
  EXPECT_EQ(label->WordAt({0, 50}), -1);

  label->text("first\r\nsecond");
  label->LayoutNow();
  EXPECT_NEAR(label->characters()[0].rect.max.y - label->characters()[7].rect.max.y, 1.3, 1e-4);
  EXPECT_EQ(label->Words()[0].end, 5u);

  // Nothing here can get any narrower; the last character has no width at all.
  for (const char* text : {"a b", " \u200B"}) {
    label->text(text);
    label->rect().size.x = .2f;
    label->LayoutNow();
    EXPECT_EQ(label->characters().back().rect.max.y, label->characters()[0].rect.max.y - 1.3f) << text;
  }
}

TEST_F(LabelTest, LettersShrinkToTheirArea) {
  const Ref<Label> label = Show("a rather long line of text", {.size = 100, .leastSize = 20});
  EXPECT_EQ(label->fontSize(), 100);
  const float whole = label->object().bounds.Width();
  label->rect().size = {whole / 2, 1.3f / 2};
  label->LayoutNow();
  EXPECT_NEAR(label->fontSize(), 50, 1);
  label->rect().size = {.1f, .1f};
  label->LayoutNow();
  EXPECT_EQ(label->fontSize(), 20);
  label->text("W");
  label->rect().size = {.5f, 2};
  label->LayoutNow();
  EXPECT_NEAR(label->characters()[0].rect.Width(), .5, .01);
}

TEST_F(LabelTest, ColoursSetByCodeOutliveANewLayoutAndMeasuringLeavesNoTrace) {
  const Ref<Label> label = Show("ship sails");
  label->characters()[1].color = 0xE0552B_rgb;
  label->characters()[2].isVisible = false;
  const uint32_t version = label->version();
  EXPECT_GT(label->SizeOf("another, longer text").x, label->SizeOf("ship sails").x);
  EXPECT_NEAR(label->SizeOf("ship sails").x, label->object().bounds.Width(), 1e-4);
  label->LayoutNow();
  EXPECT_EQ(label->version(), version);

  label->rect().size.x = 2;
  label->LayoutNow();
  EXPECT_NE(label->version(), version);
  EXPECT_EQ(label->characters()[1].color, 0xE0552B_rgb);
  EXPECT_FALSE(label->characters()[2].isVisible);
}

TEST_F(LabelTest, ItIsLaidOutEvenWhileItSleeps) {
  const Ref<Label> label = app.scenes.active()->Add<Canvas>()->Add<Label>("no", TextStyle{.size = 100});
  label->SetActive(false);
  label->LayoutNow();
  label->text("not a short text any more");
  label->LayoutNow();
  EXPECT_NEAR(label->object().bounds.Width(), label->SizeOf(label->text()).x, 1e-2);
  EXPECT_EQ(label->characters().front().rect.min.y, label->characters().back().rect.min.y);
}

TEST_F(LabelTest, ItIsTheSameOnACanvasAndInTheField) {
  const Ref<Label> inField = Show("ship"),
                   onCanvas = app.scenes.active()->Add<Canvas>()->Add<Label>("ship", TextStyle{.size = 100});
  const Ref<Label> asleep = onCanvas->Add<Label>("ship", TextStyle{.size = 100});
  asleep->SetActive(false);
  for (const Ref<Label>& label : {inField, onCanvas, asleep}) {
    label->LayoutNow();
    const Matrix& toWorld = label->object().ToWorld();
    const Rect last = label->characters()[3].rect, whole = inField->characters()[3].rect;
    EXPECT_NEAR(toWorld.Turn(last.Centre()).x, whole.Centre().x, 1e-3);
    EXPECT_NEAR(toWorld.Turn(last.Size()).y, whole.Height(), 1e-3);
  }
}

}  // namespace Engine
