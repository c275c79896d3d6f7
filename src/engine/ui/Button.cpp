#include "engine/ui/Button.h"

#include "engine/ui/CanvasGroup.h"

namespace Engine {

Button::Button(const ButtonStyle& style) : _style(&style) {
  _face = Attach<Panel>(style.face);
  _content = Fill().Add<Row>(Theme::tightGap);
  rect().size.y = style.height;
}

Button::Button(std::string text, const ButtonStyle& style) : Button(style) {
  label = _content->Add<Label>(std::move(text), style.text);
  Refresh();
}

Vec2 Button::Measure(float width) const {
  if (!_style) return {};
  const Vec2 content = Engine::Measure(_content->object(), width);
  return {std::max(content.x + 2 * _style->face.padding.x, _style->height), content.y};
}

void Button::interactable(bool value) {
  if (std::exchange(_interactable, value) == value) return;
  if (!value) Press(false);
  Refresh();
}

void Button::disabledColor(Color value) {
  _disabledColor = value;
  if (!_interactable) Refresh();
}

void Button::OnPointerDown(Pointer&) {
  if (_interactable && IsInteractable(object())) Press(true);
}

void Button::OnPointerUp(Pointer&) { Press(false); }

void Button::Press(bool value) {
  if (std::exchange(_isPressed, value) == value) return;
  _style ? Refresh() : Shrink(value);
}

void Button::Shrink(bool value) {
  constexpr float share = .95f;
  if (value) _scale = object().localScale();
  const Vec3 shrunk = _scale * share;
  if (value) {
    object().localScale(shrunk);
  } else if (object().localScale() == shrunk) {  // else something else has scaled it meanwhile
    object().localScale(_scale);
  }
}

void Button::Click() {
  if (!_interactable || !IsInteractable(object())) return;
  OnClick();
  onClicked();
}

void Button::isChosen(bool value) {
  if (std::exchange(_isChosen, value) != value) Refresh();
}

void Button::Refresh() {
  if (_disabledColor) Tint();
  if (!_style) return;
  const ButtonStyle& style = *_style;
  Surface& face = _face->surface;
  face = _isChosen ? style.chosen : _interactable || _disabledColor ? style.face : style.disabled;
  if (_isPressed) face.top = face.bottom;
  _content->object().anchoredPosition({0, _isPressed ? 0 : face.lipHeight / 2});
  const Color ink = _isChosen ? style.chosenInk : _interactable ? style.text.color : style.disabledInk;
  if (label) label->color = ink;
  if (icon) icon->color = ink;
}

void Button::Tint() {
  for (const auto& component : object().components()) {
    auto* visual = dynamic_cast<Visual*>(component.get());
    if (visual) visual->color = _interactable ? white : *_disabledColor;
  }
}

IconButton::IconButton(const std::string& picture, const ButtonStyle& style) : Button(style) {
  rect().size = {style.height, style.height};
  icon = content().Add<Image>(picture, style.height * .5f);
  Refresh();
}

PictureButton::PictureButton(std::string text, const std::string& picture, const ButtonStyle& style)
    : Button(style) {
  rect().size.x = style.height * .86f;
  const Ref<Column> column = content().Add<Column>(Theme::tightGap);
  column->Add<Image>(picture, style.height * .55f);
  label = column->Add<Label>(std::move(text), style.text);
  Refresh();
}

}  // namespace Engine
