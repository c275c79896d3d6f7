#pragma once

#include "app-frame/validation/TextFieldValidator.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Toggle.h"

namespace Zelmor {

/// Tells whether everything that a form needs has been filled in. What is hidden doesn't count.
///
///   auto complete = form->Attach<FieldValidator>();
///   complete->Watch(email);
///   complete->onStartValueValid += {signIn, &Button::interactable};
///   complete->onValueChangedValid += {signIn, &Button::interactable};
class FieldValidator : public Component {
 public:
  Event<bool> onStartValueValid;    ///< On the first frame.
  Event<bool> onValueChangedValid;  ///< At the end of each frame with a change.

  /// By its TextFieldValidator's rules, or else not blank.
  void Watch(const Ref<TextField>& field);
  void Watch(const Ref<Dropdown>& dropdown, int invalidValue = 0);
  void Watch(const Ref<Toggle>& toggle, bool validValue = true);
  /// Any of its toggles. Those that come later are heard once the form is enabled again.
  void Watch(const Ref<ToggleGroup>& group);

  bool IsValid() const;

 private:
  struct Element {
    Ref<SceneObject> target;
    std::function<bool()> isValid;
    std::function<void()> listen;
  };

  void OnFirstFrame() override { onStartValueValid(IsValid()); }
  void OnEnabled() override;
  template <class Control>
  void Watch(const Ref<Control>& control, std::function<bool()> isValid);
  void CheckLater();

  std::vector<Element> _elements;
  bool _isChecking = false;
};

}  // namespace Zelmor
