#include "engine/ui/Field.h"

#include "engine/ui/Panel.h"

namespace Engine {

Field::Field(std::string name, const Surface* surface) : Column(6) {
  align = Align::Fill;
  _name = Add<Label>(std::move(name), Theme::caption, Align::Start);
  _name->SetActive(!_name->text().empty());
  _box = surface ? Height(96).Add<Row>(*surface) : Add<Row>();
  _box->gap = Theme::tightGap;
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
  const Ref<Panel> panel = _box->Get<Panel>();
  if (!panel) return;
  panel->surface = _isInUse                        ? Theme::fieldInUse
                   : _error->object().activeSelf() ? Theme::fieldWrong
                                                   : Theme::field;
}

}  // namespace Engine
