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
  return Engine::Measure(_content->object(), width) + Vec2{2 * _style->face.padding.x, 0};
}

void Button::interactable(bool value) {
  if (std::exchange(_interactable, value) == value) return;
  _isPressed &= value;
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
  if (std::exchange(_isPressed, value) != value) Refresh();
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
  if (!_face && !_style) FindFace();
  if (!_face) return;
  _face->color = !_interactable && _disabledColor ? *_disabledColor : _color;
  if (!_style) {
    if (_isPressed) _face->color = _color * Theme::held;
    return;
  }
  const ButtonStyle& style = *_style;
  Surface& surface = As<Panel>(_face)->surface;
  surface = _isChosen ? style.chosen : _interactable || _disabledColor ? style.face : style.disabled;
  if (_isPressed) surface.top = surface.bottom;
  _content->object().anchoredPosition({0, _isPressed ? 0 : surface.lipHeight / 2});
  const Color ink = _isChosen ? style.chosenInk : _interactable ? style.text.color : style.disabledInk;
  if (label) label->color = ink;
  if (icon) icon->color = ink;
}

void Button::FindFace() {
  for (const auto& component : object().components()) {
    if (component.get() != this) _face = dynamic_cast<Visual*>(component.get());
    if (_face) break;
  }
  if (_face) _color = _face->color;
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
