#include "literacy/lumaglyph/Lumaglyph.h"

#include "engine/data/Text.h"
#include "engine/drawing/Units.h"
#include "literacy/characters/SoundFriends.h"

namespace Zelmor {

static TextStyle Reading(float size) {
  TextStyle style = Theme::reading;
  style.size = size;
  return style;
}

Lumaglyph::Lumaglyph(GPCText words, float letterSize) : Lumaglyph(std::move(words), Reading(letterSize)) {}

Lumaglyph::Lumaglyph(GPCText words, const TextStyle& style, Align align)
    : Label(words.text(), style, align), characterSet(soundFriends), _gPCText(std::move(words)) {}

void Lumaglyph::gPCText(GPCText value) {
  _gpcTextObject = nullptr;
  if (value == _gPCText) return;
  _gPCText = std::move(value);
  if (_gPCText.isEmpty()) text("");
  _isDirty = true;
}

void Lumaglyph::gpcTextObject(const Ref<GPCTextObject>& value) {
  if (value != _gpcTextObject) _isDirty = true;
  gPCText(value ? value->gPCText : GPCText());
  _gpcTextObject = value;
}

void Lumaglyph::phonemeContainerColor(Color value) {
  _phonemeColor = value;
  UpdatePhonemeValues();
}

void Lumaglyph::phonemeContainerAlpha(float value) {
  _phonemeAlpha = Clamp01(value);
  UpdatePhonemeValues();
}

void Lumaglyph::phonemeContainerMaterial(const PhonemeMaterial& value) {
  _phonemeMaterial = value;
  UpdatePhonemeValues();
}

void Lumaglyph::SetColor(Color value) {
  phonemeContainerColor(value);
  color = value;
}

void Lumaglyph::SetAlpha(float value) {
  phonemeContainerAlpha(value);
  color.a = _phonemeAlpha;
}

Rect Lumaglyph::place() const {
  if (_gpcs.empty()) return {};
  Rect all = _gpcs.front().place();
  for (const LumaglyphGPC& gpc : _gpcs) all = all.Joined(gpc.place());
  return all;
}

Rect Lumaglyph::worldRect() const { return _gpcs.empty() ? Rect() : InWorld(object(), place()); }

float Lumaglyph::phonemeContainerSpacing() const {
  return phonemeContainerSpacingFactor * canvasUnitsPerFieldUnit * unit() * fontSize() / style().size;
}

Lumaglyph::Settings Lumaglyph::settings() const {
  return {characterSet.id(),
          drawMode.id(),
          modifier.id(),
          drawMode->version(),
          modifier->version(),
          phonemeContainerSpacingFactor,
          phonemeContainerScaleFactor,
          phonemeContainerScaleBaseCharacter,
          coloursGraphemes};
}

bool Lumaglyph::hasOtherContent() const {
  return _isDirty || settings() != _drawnWith || text() != _shownText ||
         (_gpcTextObject && _gpcTextObject->gPCText != _gPCText);
}

bool Lumaglyph::isDirty() const { return canDraw() && (hasOtherContent() || version() != _drawnVersion); }

void Lumaglyph::OnLateFrame() {
  if (isDirty()) Refresh();
  if (_phonemeOrder == std::pair(layer, order)) return;
  _phonemeOrder = {layer, order};
  for (const auto& phoneme : GetAllBelow<LumaglyphPhoneme>()) {
    std::tie(phoneme->layer, phoneme->order) = _phonemeOrder;
  }
}

void Lumaglyph::Refresh() {
  if (!canDraw()) return;
  _isDirty = true;
  _disguise.reset();
  UpdateTextContent();
  MakeRoomForPhonemes();
  LayoutNow();
  modifier->BeforeDraw(*this);
  drawMode->Draw(*this);
  ColourGraphemes();
  modifier->AfterDraw(*this);
  UpdatePhonemeValues();
  _drawnWith = settings();
  _drawnVersion = version();
  _isDirty = false;
  _isDrawn = true;
  onRefresh();
}

void Lumaglyph::UpdateTextContent() {
  if (_gpcTextObject) _gPCText = _gpcTextObject->gPCText;
  if (_gpcTextObject || !_gPCText.isEmpty()) {
    _rawText = _gPCText.text();
  } else if (text() != _shownText) {
    _rawText = text();
  }
  _shownText = drawMode->TextFor(_rawText);
  text(_shownText);
}

/// Adds a row of cues to the line height. If other code has set the line height since the last refresh, it no
/// longer includes the old row, so nothing is taken off.
void Lumaglyph::MakeRoomForPhonemes() {
  TextStyle roomy = style();
  const std::string base = ToUTF8({&phonemeContainerScaleBaseCharacter, 1});
  _baseWidth = TextLayout(base, roomy.bold).Measure({.size = 1}, 0, Align::Start).x;
  const PictureRef pose = PoseOf(PhonemeKey::A1);
  const float cue = pose ? pose->size().y * _baseWidth * phonemeContainerScaleFactor : 0;
  const float row = drawMode->hasPhonemeRow()
                        ? cue + phonemeContainerSpacingFactor * canvasUnitsPerFieldUnit / roomy.size
                        : 0;
  const float present = roomy.lineHeight == _lineHeight ? _phonemeRow : 0;
  _phonemeRow = row;
  _lineHeight = roomy.lineHeight += row - present;
  if (row == present) return;
  const Color own = color;
  style(roomy);
  color = own;
}

void Lumaglyph::ColourGraphemes() {
  const Color inTurn[] = {Theme::together, Theme::bright[4]};  // or "ll" and "ow" in yellow would merge
  int neighbours = 0;
  for (LumaglyphGPC& element : _gpcs) {
    const auto& [letters, sound] = element.gpc;
    const bool isSilent = sound == PhonemeKey::NONE && std::isalpha(uint8_t(letters[0]));
    const bool isTogether = sound != PhonemeKey::NONE && element.gpc.graphemeLength() > 1;
    const bool isMarked = coloursGraphemes && (isSilent || isTogether);
    const Color mark = isSilent ? Theme::silent : inTurn[neighbours % 2];
    element.grapheme.color(isMarked ? std::optional(mark) : std::nullopt);
    neighbours = isTogether ? neighbours + 1 : 0;
  }
}

void Lumaglyph::UpdatePhonemeValues() {
  for (const LumaglyphGPC& gpc : _gpcs) {
    for (const auto& phoneme : gpc.phonemes) {
      phoneme->color = _phonemeColor;
      phoneme->alpha(_phonemeAlpha);
      phoneme->material(_phonemeMaterial);
    }
  }
}

void Lumaglyph::Cleanup() {
  if (!std::exchange(_isDrawn, false)) return;
  _disguise.reset();
  ResizeGPCList(0);
}

void Lumaglyph::ResizeGPCList(size_t count) {
  for (; _gpcs.size() > count; _gpcs.pop_back()) _gpcs.back().Deinitialize();
  while (_gpcs.size() < count) _gpcs.emplace_back(*this);
}

Ref<LumaglyphPhoneme> Lumaglyph::AddPhoneme() {
  if (!_phonemes) _phonemes = Add("Phonemes");
  const auto phoneme = _phonemes->Add<LumaglyphPhoneme>();
  phoneme->layer = layer;
  phoneme->order = order;
  return phoneme;
}

PictureRef Lumaglyph::PoseOf(PhonemeKey key) const {
  return characterSet->visualSet ? characterSet->visualSet->GetPose(key) : nullptr;
}

/// A canvas is laid out after the late hooks, so the cues follow their letters here, before they are drawn.
bool Lumaglyph::Arrange() {
  if (_isDrawn && canDraw() && !hasOtherContent() && version() != _drawnVersion) drawMode->Draw(*this);
  return true;
}

void Lumaglyph::DisguiseAs(char32_t character) {
  _disguise.emplace(ToUTF8(std::u32string(characters().size(), character)), style().bold);
}

void Lumaglyph::Draw(Painter& painter) const {
  if (!_disguise) return Label::Draw(painter);
  TextStyle shown = style();
  shown.size = fontSize() * unit();
  _disguise->Arrange(shown, {}, Align::Start, Align::Start);
  for (size_t i = 0; i < std::min(characters().size(), _disguise->characters.size()); ++i) {
    const TextCharacter& real = characters()[i];
    TextCharacter& standIn = _disguise->characters[i];
    standIn.rect = Rect::Around(real.rect.Centre(), standIn.rect.Size());
    standIn.isVisible = real.isVisible;
  }
  _disguise->Draw(painter, shown, color);
}

}  // namespace Zelmor
