#include "app-frame/validation/TextFieldValidator.h"

#include <algorithm>

namespace Zelmor {

void TextFieldValidator::OnEnabled() {
  const Ref<TextField> field = Get<TextField>();
  if (!field) return;
  Listen(
      validityChangedTrigger == ValidityChangedTrigger::OnEndEdit ? field->onEndEdit : field->onValueChanged,
      &TextFieldValidator::TriggerValidityChanged);
}

bool TextFieldValidator::IsValid() const {
  const Ref<TextField> field = Get<TextField>();
  return field && std::ranges::all_of(validations, [&](const Ref<TextValidation>& validation) {
           return validation->Validate(field->text());
         });
}

void TextFieldValidator::TriggerValidityChanged() {
  const bool isValid = IsValid();
  if (_validityCache == isValid) return;
  _validityCache = isValid;
  if (!fault.empty()) Get<TextField>()->Error(isValid ? "" : fault);
  onValidityChanged(isValid != invertEventValue);
}

}  // namespace Zelmor
