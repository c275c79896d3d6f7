#include "engine/ui/Label.h"

#include "engine/core/App.h"
#include "engine/ui/Layout.h"

namespace Engine {

Label::Label(std::string text, const TextStyle& style, Align align)
    : align(align), _text(std::move(text)), _style(style) {
  color = style.color;
  Change();
}

void Label::text(std::string text) {
  if (text == _text) return;
  _text = std::move(text);
  _layout.reset();
  Change();
}

void Label::style(const TextStyle& style) {
  color = style.color;
  if (style.bold != _style.bold) _layout.reset();
  _style = style;
  Change();
}

void Label::Change() {
  _arranged.reset();
  if (!std::exchange(_isChanged, true)) {
    _sizesBefore = _sizes;
    RunState<Changed>().labels.push_back(this);
  }
  _sizes = {};
}

void Label::LayOutChanged() {
  for (const Ref<Label>& label : std::exchange(RunState<Changed>().labels, {})) {
    if (label) label->Fit();
  }
}

void Label::Fit() {
  if (!std::exchange(_isChanged, false)) return;
  if (!object().isOnCanvas()) {
    object().bounds = WantedArea();
    return;
  }
  if (_sizesBefore.unbroken) Measure(0);
  if (_sizesBefore.broken) Measure(_sizesBefore.broken->first);
  if (_sizes != _sizesBefore) App::Current().layoutVersion++;
}

void Label::LayoutNow() {
  if (object().isOnCanvas() && object().activeInHierarchy()) {
    LayOutCanvases();
  } else {
    object().bounds = WantedArea();
  }
}

TextStyle Label::LocalStyle() const {
  TextStyle style = _style;
  style.size *= unit();
  style.leastSize *= unit();
  return style;
}

Rect Label::WantedArea() const {
  const RectTransform& held = rect();
  const Vec2 wanted = Measure(held.size.x);
  const Vec2 size{held.size.x > 0 ? held.size.x : wanted.x, held.size.y > 0 ? held.size.y : wanted.y};
  return Rect{{}, size}.Moved(-(size * held.pivot));
}

const TextLayout& Label::Shaped() const {
  if (!_layout) _layout.emplace(_text, _style.bold);
  return *_layout;
}

const TextLayout& Label::Arranged() const {
  const Arrangement wanted{object().bounds, align, verticalAlign};
  Shaped();
  if (_arranged == wanted) return *_layout;
  _layout->Arrange(LocalStyle(), wanted.area, wanted.across, wanted.down);
  _arranged = wanted;
  ++_version;
  return *_layout;
}

float Label::fontSize() const { return Arranged().fontSize() / unit(); }

std::vector<TextCharacter>& Label::characters() {
  Arranged();
  return _layout->characters;
}

uint32_t Label::version() const {
  Arranged();
  return _version;
}

int Label::WordAt(Vec2 world) const {
  const Vec2 point = object().FromWorld(world).xy();
  const std::vector<TextCharacter>& characters = this->characters();
  const std::vector<TextWord> words = Words();
  const float reach = Arranged().fontSize() * .14f;
  for (size_t word = 0; word < words.size(); ++word) {
    for (size_t i = words[word].start; i < words[word].end; ++i) {
      const Rect& letter = characters[i].rect;
      Rect near = letter.Grown(reach);  // but not into the blanks beside the word
      if (i == words[word].start) near.min.x = letter.min.x;
      if (i + 1 == words[word].end) near.max.x = letter.max.x;
      if (near.Contains(point)) return int(word);
    }
  }
  return -1;
}

Vec2 Label::SizeOf(const std::string& text, float width) const {
  TextStyle style = LocalStyle();
  style.size *= fontSize() / _style.size;
  return TextLayout(text, style.bold).Measure(style, width, align);
}

Vec2 Label::Measure(float width) const {
  if (!_sizes.unbroken) _sizes.unbroken = Shaped().Measure(LocalStyle(), 0, align);
  if (width <= 0 || _sizes.unbroken->x <= width) return *_sizes.unbroken;
  if (!_sizes.broken || _sizes.broken->first != width) {
    _sizes.broken = {width, Shaped().Measure(LocalStyle(), width, align)};
  }
  return _sizes.broken->second;
}

void Label::Draw(Painter& painter) const { Arranged().Draw(painter, LocalStyle(), color); }

}  // namespace Engine
