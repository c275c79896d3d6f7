#include "literacy/lumaglyph/LumaglyphGPC.h"

#include "engine/data/Text.h"
#include "literacy/lumaglyph/Lumaglyph.h"

namespace Zelmor {

Rect InWorld(const SceneObject& object, Rect place) {
  const Matrix& toWorld = object.ToWorld();
  const auto corner = [&](Vec2 which) { return Rect::Around((toWorld * Vec3(place.At(which))).xy(), {}); };
  return corner({0, 0}).Joined(corner({0, 1})).Joined(corner({1, 1})).Joined(corner({1, 0}));
}

void LumaglyphPhoneme::Initialize(PhonemeKey phonemeKey, PictureRef pose) {
  if (pose != picture()) picture(std::move(pose));
  if (!picture()) object().bounds = Rect::Around({}, {1, 1});
  _phonemeKey = phonemeKey;
  object().name(ToText(phonemeKey));
}

void LumaglyphPhoneme::visibility(VisibilityMode value) {
  _visibility = value;
  const bool takesRoom = isPhonemeKeyValid() && value != VisibilityMode::Exclude;
  object().localScale(takesRoom ? _scale : 0);
  SetActive(takesRoom && value == VisibilityMode::Visible);
}

void LumaglyphPhoneme::scale(float value) {
  _scale = value;
  visibility(_visibility);
}

void LumaglyphPhoneme::material(const PhonemeMaterial& value) {
  if (value == _material) return;
  _material = value;
  isLight = value.isLight;
  GetOrAttach<GreyscaleGroup>()->amount = value.grey;
}

void LumaglyphPhoneme::PlaceAt(Vec2 centre) {
  _centre = centre;
  object().localPosition(centre);
}

Rect LumaglyphPhoneme::worldRect() const { return InWorld(object(), object().bounds); }

void LumaglyphGrapheme::Initialize(const std::string& graphemeStr, int startIndex, int length) {
  _graphemeStr = graphemeStr;
  _startIndex = startIndex;
  _length = length;
}

std::span<TextCharacter> LumaglyphGrapheme::characters() const {
  const std::span<TextCharacter> all = _lumaglyph.characters();
  const size_t start = std::min<size_t>(_startIndex, all.size());
  return all.subspan(start, std::min<size_t>(_length, all.size() - start));
}

Color LumaglyphGrapheme::color() const {
  const auto own = characters();
  return own.empty() ? _lumaglyph.color : own.front().color.value_or(_lumaglyph.color);
}

void LumaglyphGrapheme::color(std::optional<Color> value) {
  for (TextCharacter& character : characters()) character.color = value;
}

void LumaglyphGrapheme::alpha(float value) {
  Color faded = color();
  faded.a = Clamp01(value);
  color(faded);
}

bool LumaglyphGrapheme::isVisible() const { return !characters().empty() && characters().front().isVisible; }

void LumaglyphGrapheme::isVisible(bool value) {
  for (TextCharacter& character : characters()) character.isVisible = value;
}

Rect LumaglyphGrapheme::placeOfFirstLetter() const {
  if (const auto own = characters(); !own.empty()) return own.front().rect;
  const std::vector<TextCharacter>& all = _lumaglyph.characters();
  if (all.empty()) return {};
  if (size_t(_startIndex) < all.size()) return {all[_startIndex].rect.min, all[_startIndex].rect.At({0, 1})};
  return {all.back().rect.At({1, 0}), all.back().rect.max};
}

Rect LumaglyphGrapheme::place() const {
  const auto own = characters();
  return own.empty() ? placeOfFirstLetter() : own.front().rect.Joined(own.back().rect);
}

Rect LumaglyphGrapheme::worldRect() const { return InWorld(_lumaglyph.object(), place()); }
Vec3 LumaglyphGrapheme::worldPosition() const {
  return _lumaglyph.object().ToWorld() * Vec3(place().Centre());
}
Vec3 LumaglyphGrapheme::worldScale() const { return _lumaglyph.object().lossyScale(); }

void LumaglyphGPC::Initialize(const GPC& rawGPC, int graphemeStartIndex) {
  gpc = rawGPC;
  InitializePhonemes({&gpc.phoneme, 1});
  grapheme.Initialize(gpc.grapheme, graphemeStartIndex, gpc.graphemeLength());
}

void LumaglyphGPC::Initialize(const PhonemeSequence& phonemeKeys, const std::string& graphemeStr,
                              int startIndex) {
  gpc = {};
  InitializePhonemes(phonemeKeys);
  grapheme.Initialize(graphemeStr, startIndex, int(CodePoints(graphemeStr).size()));
}

void LumaglyphGPC::InitializePhonemes(std::span<const PhonemeKey> keys) {
  Lumaglyph& lumaglyph = grapheme.lumaglyph();
  for (; phonemes.size() > keys.size(); phonemes.pop_back()) {
    if (phonemes.back()) phonemes.back()->object().Destroy();
  }
  while (phonemes.size() < keys.size()) phonemes.push_back(lumaglyph.AddPhoneme());
  for (size_t i = 0; i < keys.size(); ++i) {
    phonemes[i]->Initialize(keys[i], lumaglyph.PoseOf(keys[i]));
    phonemes[i]->scale(lumaglyph.phonemeContainerScale());
  }
}

void LumaglyphGPC::Deinitialize() {
  InitializePhonemes({});
  grapheme.color(std::nullopt);
  grapheme.isVisible(true);
}

void LumaglyphGPC::SetColor(Color color) {
  for (const auto& phoneme : phonemes) phoneme->color = color;
  grapheme.color(color);
}

void LumaglyphGPC::SetAlpha(float alpha) {
  for (const auto& phoneme : phonemes) phoneme->alpha(alpha);
  grapheme.alpha(alpha);
}

Vec2 LumaglyphGPC::Beside(const LumaglyphPhoneme& phoneme, Vec2 side) const {
  const Rect letter = grapheme.placeOfFirstLetter().Grown(grapheme.lumaglyph().phonemeContainerSpacing());
  return letter.Centre() + (letter.Size() + phoneme.fullSize()) * side / 2;
}

Rect LumaglyphGPC::place() const {
  Rect all = grapheme.place();
  for (const auto& phoneme : phonemes) {
    if (phoneme->scale() != 0) all = all.Joined(phoneme->place());
  }
  return all;
}

Rect LumaglyphGPC::worldRect() const { return InWorld(grapheme.lumaglyph().object(), place()); }
Vec3 LumaglyphGPC::worldPosition() const {
  return grapheme.lumaglyph().object().ToWorld() * Vec3(place().Centre());
}

bool LumaglyphGPC::operator==(const LumaglyphGPC& other) const {
  const auto key = [](const Ref<LumaglyphPhoneme>& phoneme) { return phoneme->phonemeKey(); };
  return grapheme == other.grapheme && std::ranges::equal(phonemes, other.phonemes, {}, key, key);
}

}  // namespace Zelmor
