#include "app-frame/validation/FieldValidator.h"

#include <algorithm>

#include "engine/data/Text.h"

namespace Zelmor {

void FieldValidator::Watch(const Ref<TextField>& field) {
  const Ref<TextFieldValidator> rules = field->Get<TextFieldValidator>();
  _elements.push_back({field->object(), [=] { return rules ? rules->IsValid() : !IsBlank(field->text()); }});
  field->onValueChanged += {this, &FieldValidator::CheckLater};
}

void FieldValidator::Watch(const Ref<Dropdown>& dropdown, int invalidValue) {
  _elements.push_back({dropdown->object(), [=] { return dropdown->value() != invalidValue; }});
  dropdown->onValueChanged += {this, &FieldValidator::CheckLater};
}

void FieldValidator::Watch(const Ref<Toggle>& toggle, bool validValue) {
  _elements.push_back({toggle->object(), [=] { return toggle->isOn() == validValue; }});
  toggle->onValueChanged += {this, &FieldValidator::CheckLater};
}

void FieldValidator::Watch(const Ref<ToggleGroup>& group) {
  _elements.push_back({group->object(), [=] { return group->anyOn(); }});
  for (const Ref<Toggle>& toggle : group->toggles()) {
    toggle->onValueChanged += {this, &FieldValidator::CheckLater};
  }
}

bool FieldValidator::IsValid() const {
  return std::ranges::all_of(_elements, [](const Element& element) {
    return !element.target || !element.target->activeInHierarchy() || element.isValid();
  });
}

void FieldValidator::CheckLater() {
  if (!isActiveAndEnabled() || std::exchange(_isChecking, true)) return;
  AtEndOfFrame([this] {
    _isChecking = false;
    onValueChangedValid(IsValid());
  });
}

}  // namespace Zelmor
