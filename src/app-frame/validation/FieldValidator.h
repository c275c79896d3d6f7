#pragma once

#include "app-frame/validation/TextFieldValidator.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Toggle.h"

namespace Zelmor {

/// Reports whether all watched controls of a form are valid. Inactive controls don't count.
///
///   auto complete = form->Attach<FieldValidator>();
///   complete->Watch(email);
///   complete->onStartValueValid += {signIn, &Button::interactable};
///   complete->onValueChangedValid += {signIn, &Button::interactable};
class FieldValidator : public Component {
 public:
  Event<bool> onStartValueValid;    ///< Raised on the first frame.
  Event<bool> onValueChangedValid;  ///< Raised at the end of each frame in which a control changed.

  /// A field is valid by the rules of its TextFieldValidator or, without one, when it isn't blank.
  void Watch(const Ref<TextField>& field);
  void Watch(const Ref<Dropdown>& dropdown, int invalidValue = 0);
  void Watch(const Ref<Toggle>& toggle, bool validValue = true);
  /// A group is valid when any of its toggles is on. Toggles that join later are watched from the next
  /// enabling.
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
