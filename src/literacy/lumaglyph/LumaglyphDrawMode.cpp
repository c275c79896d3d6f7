#include "literacy/lumaglyph/LumaglyphDrawMode.h"

#include "engine/data/Text.h"
#include "literacy/lumaglyph/Lumaglyph.h"
#include "literacy/phonics/LetterLoadableSet.h"

namespace Zelmor {

namespace {

/// Neighbouring cues of one line that touch, and so move as one.
struct Huddle {
  size_t first, count;
  float y, middle, width;
};

/// Moves cues sideways, as little as possible, until none overlaps another. Returns the largest distance of a
/// cue from its letter, in widths of that cue.
float MoveApart(const std::vector<LumaglyphGPC*>& gpcs) {
  const auto cueOf = [&](size_t i) -> LumaglyphPhoneme& { return *gpcs[i]->phonemes.front(); };
  std::vector<Vec2> wanted;
  std::vector<Huddle> huddles;
  for (size_t i = 0; i < gpcs.size(); ++i) {
    wanted.push_back(gpcs[i]->GetTopPhonemeContainerPosition(cueOf(i)));
    Huddle next{i, 1, gpcs[i]->grapheme.placeOfFirstLetter().min.y, wanted[i].x, cueOf(i).fullSize().x};
    for (; !huddles.empty(); huddles.pop_back()) {
      const Huddle& last = huddles.back();
      if (last.y != next.y || next.middle - last.middle >= (last.width + next.width) / 2) break;
      const float width = last.width + next.width;
      next = {last.first, last.count + next.count, last.y,
              Blend(last.middle, next.middle, next.width / width), width};
    }
    huddles.push_back(next);
  }
  float worst = 0;
  for (const Huddle& huddle : huddles) {
    float left = huddle.middle - huddle.width / 2;
    for (size_t i = huddle.first; i < huddle.first + huddle.count; ++i) {
      const float width = cueOf(i).fullSize().x, x = left + width / 2;
      cueOf(i).PlaceAt({x, wanted[i].y});
      worst = std::max(worst, std::abs(x - wanted[i].x) / width);
      left += width;
    }
  }
  return worst;
}

}  // namespace

void LumaglyphDefaultDrawMode::Draw(Lumaglyph& lumaglyph) const {
  const GPCText& text = lumaglyph.gPCText();
  lumaglyph.ResizeGPCList(text.count());
  std::vector<LumaglyphGPC*> sounding;
  int start = 0;
  auto element = lumaglyph.gpcs().begin();
  for (const GPC& gpc : text) {
    element->Initialize(gpc, start);
    start = element->grapheme.endIndex() + 1;
    LumaglyphPhoneme& cue = *element->phonemes.front();
    if (cue.isPhonemeKeyValid()) {
      sounding.push_back(&*element);
    } else {
      cue.PlaceAt(element->GetTopPhonemeContainerPosition(cue));
    }
    ++element;
  }
  constexpr float mostStray = .35f, leastShare = .5f;
  for (float share = .9f; MoveApart(sounding) > mostStray && share > leastShare; share *= .9f) {
    for (LumaglyphGPC* gpc : sounding)
      gpc->phonemes.front()->scale(lumaglyph.phonemeContainerScale() * share);
  }
}

std::string LumaglyphLetterDrawMode::TextFor(const std::string& rawText) const {
  return _letterLoadableSet ? ToUTF8(CodePoints(rawText).substr(0, 1)) : rawText;
}

void LumaglyphLetterDrawMode::Draw(Lumaglyph& lumaglyph) const {
  const LetterKey key = LetterKeyUtility::GetLetterKeyForChar(uint8_t(lumaglyph.rawText()[0]));
  if (!_letterLoadableSet || key == LetterKey::NONE) return lumaglyph.ResizeGPCList(0);
  PhonemeSequence sounds = _letterLoadableSet->Item(key).pronunciation;
  if (sounds.size() > 3) sounds.resize(3);
  lumaglyph.ResizeGPCList(1);
  LumaglyphGPC& letter = lumaglyph.gpcs().front();
  letter.Initialize(sounds, ToText(key), 0);

  const auto& cues = letter.phonemes;
  if (cues.size() % 2 == 1) {
    LumaglyphPhoneme& middle = *cues[cues.size() / 2];
    middle.PlaceAt(letter.GetTopPhonemeContainerPosition(middle) + _topOffset);
  }
  if (cues.size() > 1) {
    cues.front()->PlaceAt(letter.GetLeftPhonemeContainerPosition(*cues.front()) + _leftOffset);
    cues.back()->PlaceAt(letter.GetRightPhonemeContainerPosition(*cues.back()) + _rightOffset);
  }
}

void LumaglyphParagraphDrawMode::Draw(Lumaglyph& lumaglyph) const { lumaglyph.ResizeGPCList(0); }

namespace LumaglyphDrawModes {

const AssetOf<LumaglyphDefaultDrawMode> words("Words");
const AssetOf<LumaglyphLetterDrawMode> letter("Letter", [](LumaglyphLetterDrawMode& mode) {
  mode.letterLoadableSet(alphabet);
});
const AssetOf<LumaglyphParagraphDrawMode> paragraph("Paragraph");

}  // namespace LumaglyphDrawModes
}  // namespace Zelmor
