#include "app-frame/validation/FieldValidator.h"

#include <algorithm>

#include "engine/data/Text.h"

namespace Zelmor {

void FieldValidator::Watch(const Ref<TextField>& field) {
  const auto isValid = [=] {
    const Ref<TextFieldValidator> rules = field->Get<TextFieldValidator>();
    return rules ? rules->IsValid() : !IsBlank(field->text());
  };
  Watch(field, isValid);
}

void FieldValidator::Watch(const Ref<Dropdown>& dropdown, int invalidValue) {
  Watch(dropdown, [=] { return dropdown->value() != invalidValue; });
}

void FieldValidator::Watch(const Ref<Toggle>& toggle, bool validValue) {
  Watch(toggle, [=] { return toggle->isOn() == validValue; });
}

void FieldValidator::Watch(const Ref<ToggleGroup>& group) {
  const auto listen = [=, this] {
    for (const Ref<Toggle>& toggle : group->toggles()) {
      Listen(toggle->onValueChanged, &FieldValidator::CheckLater);
    }
  };
  _elements.push_back({group->object(), [=] { return group->anyOn(); }, listen});
}

template <class Control>
void FieldValidator::Watch(const Ref<Control>& control, std::function<bool()> isValid) {
  const auto listen = [=, this] { Listen(control->onValueChanged, &FieldValidator::CheckLater); };
  _elements.push_back({control->object(), std::move(isValid), listen});
}

void FieldValidator::OnEnabled() {
  _isChecking = false;
  for (const Element& element : _elements) {
    if (element.target) element.listen();
  }
}

bool FieldValidator::IsValid() const {
  return std::ranges::all_of(_elements, [](const Element& element) {
    return !element.target || !element.target->activeInHierarchy() || element.isValid();
  });
}

void FieldValidator::CheckLater() {
  if (std::exchange(_isChecking, true)) return;
  AtEndOfFrame([this] {
    _isChecking = false;
    onValueChangedValid(IsValid());
  });
}

}  // namespace Zelmor
