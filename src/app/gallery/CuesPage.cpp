#include "app/gallery/Gallery.h"
#include "engine/data/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "literacy/lumaglyph/DelayedLumaglyph.h"
#include "literacy/lumaglyph/LumaglyphAddonScaler.h"
#include "literacy/lumaglyph/LumaglyphDebugTool.h"
#include "literacy/lumaglyph/LumaglyphLayoutContainer.h"
#include "literacy/lumaglyph/SayOnTouch.h"
#include "literacy/words/Words.h"

namespace Tandrel {

namespace {

/// The sounds of a word from the word list, or of one that is typed with them ("sh-sh/i-i1/p-p"). Any other
/// word is shown without cues.
GPCText Pronounce(const std::string& word) {
  if (const GameWord* known = Words().Find(ToLower(word))) return known->pronunciation;
  if (word.find('-') != word.npos) return GPCText::Parse(word);
  return GPCText::Unpronounced(word);
}

Ref<Lumaglyph> AddSample(Builder& grid, const std::string& caption) {
  TextStyle fitting = Theme::reading;
  fitting.size = 120;
  fitting.leastSize = Theme::caption.size;
  const auto cell = grid.Add<Column>(0.f);
  const auto sample = cell->Size(346, 220).Add<LumaglyphLayoutContainer>(GPCText(), fitting)->lumaglyph;
  sample->Attach<SayOnTouch>();
  sample->Attach<LumaglyphDebugTool>()->enabled(false);
  cell->Add<Label>(caption, Theme::caption);
  return sample;
}

void FitPlateAround(const Ref<Lumaglyph>& sample) {
  Surface sunny = Theme::plate;
  sunny.top = sunny.bottom = Theme::sun;
  sunny.radius = 24;
  const auto plate = sample->object().parent()->At(Centre).Add<Panel>(sunny);
  plate->object().siblingIndex(0);
  const auto scaler = sample->Attach<LumaglyphAddonScaler>();
  scaler->addOns = {plate->object()};
  scaler->padding = {40, 10};
}

}  // namespace

GALLERY_PAGE(Cues, "sound-s") {
  const Ref<Column> card = page.Card("Words that show their sounds");
  const Ref<Grid> grid = card->Add<Grid>(4);
  AddSample(*grid, "Words");
  AddSample(*grid, "Letter")->drawMode = LumaglyphDrawModes::letter;
  AddSample(*grid, "Paragraph")->drawMode = LumaglyphDrawModes::paragraph;
  AddSample(*grid, "Cues only")->modifier = LumaglyphModifiers::cuesOnly;
  AddSample(*grid, "Asterisks")->modifier = LumaglyphModifiers::asterisks;
  const auto delayed = AddSample(*grid, "Delayed")->Attach<DelayedLumaglyph>();
  const auto wordByWord = AddSample(*grid, "Delayed until touched");
  wordByWord->phonemeContainerAlpha(0);
  wordByWord->Attach<DelayedLumaglyphParagraph>()->delay = 1;
  FitPlateAround(AddSample(*grid, "With an add-on"));

  const auto show = [=](const std::string& text) {
    std::vector<GPCText> words;
    for (const std::string& word : Split(Trim(text), " ")) words.push_back(Pronounce(word));
    for (const auto& sample : grid->GetAllBelow<Lumaglyph>())
      sample->gPCText(GPCText::Join(GPC::space, words));
    delayed->Play();
  };
  const Ref<Row> controls = card->Add<Row>();
  const Ref<TextField> field = controls->Add<TextField>("A word, or its sounds: sh-sh/i-i1/p-p");
  field->text("ship");
  field->onValueChanged += {grid, show};
  show(field->text());
  const Ref<Toggle> outlines = controls->Add<Toggle>("Rectangles");
  outlines->rect().anchoredPosition.y = -22;  // level with the field's box, which has its name above it
  const auto outline = [=](bool isOn) {
    for (const auto& tool : grid->GetAllBelow<LumaglyphDebugTool>()) tool->enabled(isOn);
  };
  outlines->onValueChanged += {grid, outline};
}

}  // namespace Tandrel
