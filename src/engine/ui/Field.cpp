#include "engine/ui/Field.h"

#include "engine/ui/Theme.h"

namespace Engine {

Field::Field(std::string name) : Column(6) {
  align = Align::Fill;
  _name = Add<Label>(std::move(name), Theme::caption, Align::Start);
  _name->SetActive(!_name->text().empty());
  _box = Height(96).Add<Row>(Theme::field);
  _error = Add<Label>("", Theme::fault, Align::Start);
  _error->SetActive(false);
}

void Field::Error(const std::string& text) {
  _error->text(text);
  _error->SetActive(!text.empty());
  Refresh();
}

void Field::isInUse(bool value) {
  _isInUse = value;
  Refresh();
}

void Field::Refresh() {
  _box->Get<Panel>()->surface = _isInUse                        ? Theme::fieldInUse
                                : _error->object().activeSelf() ? Theme::fieldWrong
                                                                : Theme::field;
}

}  // namespace Engine
