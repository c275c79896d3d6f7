#pragma once

#include "app-frame/windows/ModalWindowUI.h"
#include "engine/ui/TextField.h"

namespace Zelmor {

/// Edits a text field of the screen below, its owner, in a field at the top that no keyboard covers. What is
/// typed reaches the owner at once.
class InputFieldModalWindow : public ModalWindowUI {
 public:
  InputFieldModalWindow();

  const Ref<TextField> windowInputField;
  const Ref<Button> cancelButton;

  void Edit(const Ref<TextField>& owner);

 private:
  void GoOn();
  void TakeBack();

  Ref<TextField> _ownerInputField;
  std::string _textBefore;
};

class InputFieldModalWindowBuilder : public ModalWindowBuilder<InputFieldModalWindow> {
 public:
  bool usePlaceholderTextAsHeader = false;
  ButtonBuilder cancelButton{.label = "Cancel"};

  void Show(const Ref<TextField>& owner) {
    _owner = owner;
    ModalWindowBuilder::Show();
  }
  void Clear() override {
    ModalWindowBuilder::Clear();
    usePlaceholderTextAsHeader = false;
  }

 private:
  void SetContent(InputFieldModalWindow& window) override;

  Ref<TextField> _owner;
};

}  // namespace Zelmor
