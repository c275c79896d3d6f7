#pragma once

#include "app-frame/validation/TextValidation.h"
#include "engine/ui/TextField.h"

namespace Zelmor {

/// Holds the text field beside it to some rules and tells when it begins or ceases to keep them.
class TextFieldValidator : public Component {
 public:
  enum class ValidityChangedTrigger { OnValueChanged, OnEndEdit };

  /// `fault` is what the field says while its text breaks a rule.
  explicit TextFieldValidator(std::vector<Ref<TextValidation>> validations = {}, std::string fault = {})
      : validations(std::move(validations)), fault(std::move(fault)) {}

  std::vector<Ref<TextValidation>> validations;
  std::string fault;
  ValidityChangedTrigger validityChangedTrigger = ValidityChangedTrigger::OnValueChanged;
  Event<bool> onValidityChanged;  ///< The first check after the first frame always tells.
  bool invertEventValue = false;  ///< Tells whether a rule is broken instead, to show a hint for example.

  bool IsValid() const;
  /// Checks anew; for a rule that depends on another field, as "repeat the password" does.
  void TriggerValidityChanged();

 private:
  void OnEnabled() override;
  void OnFirstFrame() override { _validityCache.reset(); }

  std::optional<bool> _validityCache = true;
};

}  // namespace Zelmor
