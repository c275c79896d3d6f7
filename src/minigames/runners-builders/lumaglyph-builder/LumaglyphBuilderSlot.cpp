#include "minigames/runners-builders/lumaglyph-builder/LumaglyphBuilderSlot.h"

#include "app-frame/scenery/Moving.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Panel.h"
#include "minigames/runners-builders/lumaglyph-builder/WordBoat.h"

namespace Tandrel::LumaglyphBuilder {

bool LumaglyphBuilderElement::Matches(const LumaglyphBuilderElement& other) const {
  if (kind != other.kind) return false;
  return kind == Kind::Phoneme ? gpc.phoneme == other.gpc.phoneme : gpc.grapheme == other.gpc.grapheme;
}

LumaglyphBuilderSlot::LumaglyphBuilderSlot(Kind kind, Lumaglyph& word, int index)
    : LumaglyphBuilderElement(kind, word.gPCText()[index]), index(index), _word(word) {
  Attach<SortingGroup>()->order = word.order;
  minimumRectSize = rectSizePadding = {};
}

void LumaglyphBuilderSlot::Open(Rect place) {
  object().localPosition(place.Centre());
  SetRectValues(place.Size());
  Attach<BoxCollider>(size())->isTrigger = true;
  _word->onRefresh += {this, &LumaglyphBuilderSlot::ShowInWord};
  ShowInWord();
}

void LumaglyphBuilderSlot::Close() {
  _word->onRefresh -= {this, &LumaglyphBuilderSlot::ShowInWord};
  SetActive(false);
  ShowInWord();
}

void LumaglyphBuilderSlot::ShowInWord() {
  using enum LumaglyphPhoneme::VisibilityMode;
  const bool isOpen = object().activeSelf();
  LumaglyphGPC& part = _word->gpcs().at(index);
  if (kind == Kind::Phoneme) {
    part.phonemes.at(0)->visibility(isOpen ? Hidden : Visible);
  } else {
    part.grapheme.isVisible(!isOpen);
  }
}

LumaglyphBuilderPhonemeSlot::LumaglyphBuilderPhonemeSlot(Lumaglyph& word, int index)
    : LumaglyphBuilderSlot(Kind::Phoneme, word, index) {
  const auto seat = Add<Sprite>("empty-seat");
  seat->Attach<Moving>(Moving::Way{.swell = .08f, .seconds = .8f});
  backgrounds = {seat};
  Open(word.gpcs()[index].phonemes[0]->place());
}

LumaglyphBuilderGraphemeSlot::LumaglyphBuilderGraphemeSlot(Lumaglyph& word, int index)
    : LumaglyphBuilderSlot(Kind::Grapheme, word, index) {
  constexpr Surface hole{
      .top = 0x6B3F2A_rgb, .bottom = 0x8F5A3C_rgb, .radius = 26, .border = 0xC08A5A_rgb, .borderWidth = 5};
  backgrounds = {Add<Panel>(hole)};
  const auto eyes = At({0, -.4f}).Add<Sprite>("eyes-in-the-dark", .38f);
  eyes->After(0, [=] {
    eyes->Animate({.seconds = 3.4f + .3f * float(index),
                   .step = [=](float share) { eyes->object().localScale({1, share > .95f ? .1f : 1, 1}); },
                   .repeats = -1});
  });
  Open(WordBoat::PlankOf(word.gpcs()[index].grapheme));
}

}  // namespace Tandrel::LumaglyphBuilder
