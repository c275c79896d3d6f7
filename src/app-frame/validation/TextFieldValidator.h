#pragma once

#include "app-frame/validation/TextValidation.h"
#include "engine/ui/TextField.h"

namespace Zelmor {

/// Checks the TextField on its object against some rules, and reports when it becomes valid or invalid.
class TextFieldValidator : public Component {
 public:
  enum class ValidityChangedTrigger { OnValueChanged, OnEndEdit };

  /// `fault` is what the field says while its text breaks a rule.
  explicit TextFieldValidator(std::vector<Ref<TextValidation>> validations = {}, std::string fault = {})
      : validations(std::move(validations)), fault(std::move(fault)) {}

  std::vector<Ref<TextValidation>> validations;
  std::string fault;
  ValidityChangedTrigger validityChangedTrigger = ValidityChangedTrigger::OnValueChanged;
  Event<bool> onValidityChanged;  ///< The first check after the first frame raises it even without a change.
  /// Raises the event with true for an invalid text, to show a hint for example.
  bool invertEventValue = false;

  bool IsValid() const;
  /// Checks the text again, for a rule that depends on another field, as "repeat the password" does.
  void TriggerValidityChanged();

 private:
  void OnEnabled() override;
  void OnFirstFrame() override { _validityCache.reset(); }

  std::optional<bool> _validityCache = true;
};

}  // namespace Zelmor
