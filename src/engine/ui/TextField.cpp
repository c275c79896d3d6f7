#include "engine/ui/TextField.h"

#include "engine/input/Pointers.h"

namespace Engine {

TextField::TextField(std::string name, ContentType contentType) : Column(6), _contentType(contentType) {
  align = Align::Fill;
  _name = Add<Label>(std::move(name), Theme::caption, Align::Start);
  const Ref<Row> box = Height(96).Add<Row>(Theme::field);
  box->spread = Align::Start;
  box->gap = 4;
  box->Attach<Button>()->onClicked += [this] { Pointers::Current().Focus(this); };
  _box = box->Get<Panel>();
  _shown = box->Add<Label>("", Theme::body, Align::Start);
  _caret = box->Size(4, 48).Add<Panel>(Surface{.top = Theme::sea, .radius = 2});
  _error = Add<Label>("", Theme::fault, Align::Start);
  _error->SetActive(false);
  Refresh();
}

void TextField::text(std::string value) {
  if (value == _text) return;
  _text = std::move(value);
  Refresh();
  onValueChanged(_text);
}

void TextField::focused(bool value) {
  _focused = value;
  Refresh();
}

void TextField::Error(const std::string& text) {
  _error->text(text);
  _error->SetActive(!text.empty());
  Refresh();
}

void TextField::Refresh() {
  std::string shown = _text;
  if (_contentType == ContentType::Password) {
    shown.clear();
    for (size_t i = 0; i < _text.size(); ++i) shown += "•";
  }
  _shown->text(shown);
  _caret->SetActive(_focused);
  _box->surface = _focused                        ? Theme::fieldInUse
                  : _error->object().activeSelf() ? Theme::fieldWrong
                                                  : Theme::field;
}

}  // namespace Engine
