#include "engine/ui/Label.h"

#include "engine/core/App.h"

namespace Engine {

Label::Label(std::string text, const TextStyle& style, Align align)
    : _text(std::move(text)), _style(style), _align(align) {}

void Label::text(std::string text) {
  if (text == _text) return;
  _text = std::move(text);
  Change();
}

void Label::style(const TextStyle& style) {
  _style = style;
  Change();
}

void Label::Change() {
  _layout.reset();
  _lineSize.reset();
  App::Current().layoutVersion++;
}

const TextLayout& Label::Fitted(float width) const {
  if (!_layout || _layoutWidth != width) _layout = LayOut(_text, _style, width, _align);
  _layoutWidth = width;
  return *_layout;
}

Vec2 Label::Measure(float width) const {
  if (!_lineSize) _lineSize = LayOut(_text, _style).size;
  if (width <= 0 || _lineSize->x <= width) return {std::ceil(_lineSize->x + 1), _lineSize->y};
  return Fitted(width).size;
}

Vec2 Label::TopLeft() const {
  const Rect& area = object().bounds;
  return {area.min.x, area.Centre().y + layout().size.y / 2};
}

Rect Label::RectOf(size_t character) const { return layout().characters.at(character).rect.Moved(TopLeft()); }

void Label::Draw(Painter& painter) const { Engine::Draw(painter, layout(), TopLeft()); }

}  // namespace Engine
