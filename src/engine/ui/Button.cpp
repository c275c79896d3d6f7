#include "engine/ui/Button.h"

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
  _interactable = value;
  Refresh();
}

void Button::pressed(bool value) {
  _pressed = value && _interactable;
  Refresh();
}

void Button::Click() {
  if (_interactable) onClicked();
}

void Button::Refresh() {
  if (!_style) return object().localScale(_pressed ? .95f : 1);
  _face->surface = _interactable ? _style->face : _style->disabled;
  if (_pressed) _face->surface.top = _face->surface.bottom;
  _content->rect().anchoredPosition.y = _pressed ? 0 : _face->surface.lipHeight / 2;
  const Color ink = _interactable ? _style->text.color : _style->disabledInk;
  if (label) {
    TextStyle text = _style->text;
    text.color = ink;
    label->style(text);
  }
  if (icon) icon->color = ink;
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

Toggle::Toggle(std::string text, bool isOn) : Button(std::move(text), Theme::choice) {
  content().spread = Align::Start;
  const Ref<Mask> box = content().Size(56, 56).Add<Mask>();
  _box = box->Attach<Panel>(Theme::field);
  _tick = box->Fill(8).Add<Image>("tick");
  box->object().SetFirst();
  onClicked += [this] { this->isOn(!_isOn); };
  this->isOn(isOn);
}

void Toggle::isOn(bool value) {
  const bool changed = std::exchange(_isOn, value) != value;
  _box->surface = value ? Theme::chosen : Theme::field;
  _tick->SetActive(value);
  if (changed) onValueChanged(value);
}

}  // namespace Engine
