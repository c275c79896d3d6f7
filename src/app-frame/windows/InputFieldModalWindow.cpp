#include "app-frame/windows/InputFieldModalWindow.h"

#include "app-frame/forms/KeyboardLift.h"

namespace Zelmor {

InputFieldModalWindow::InputFieldModalWindow()
    : ModalWindowUI(Top),
      windowInputField(card->Add<TextField>("")),
      cancelButton(card->Add<Button>("", Theme::secondary)) {
  windowInputField->object().siblingIndex(confirmButton->object().siblingIndex());
  windowInputField->next = confirmButton;
  card->Attach<Tandrel::KeyboardLift>();
  windowInputField->onValueChanged += {this, [this](std::string text) {
                                         if (_ownerInputField) _ownerInputField->text(text);
                                       }};
  onShowComplete() += {this, [this] {
                         windowInputField->Focus();
                         windowInputField->MoveToEnd();
                       }};
}

void InputFieldModalWindow::Edit(const Ref<TextField>& owner) {
  _ownerInputField = owner;
  _textBefore = owner->text();
  windowInputField->placeholder(owner->placeholder());
  windowInputField->contentType(owner->contentType());
  windowInputField->text(owner->text());
  confirmButton->onClicked += {this, &InputFieldModalWindow::GoOn};
  cancelButton->onClicked += {this, &InputFieldModalWindow::TakeBack};
}

void InputFieldModalWindow::GoOn() {
  const Ref<TextField> next = _ownerInputField ? As<TextField>(_ownerInputField->next) : nullptr;
  if (next) next->Focus();
}

void InputFieldModalWindow::TakeBack() { windowInputField->text(_textBefore); }

void InputFieldModalWindowBuilder::SetContent(InputFieldModalWindow& window) {
  ModalWindowBuilder::SetContent(window);
  if (usePlaceholderTextAsHeader) window.SetText(_owner->placeholder(), body);
  window.SetButton(window.cancelButton, cancelButton);
  window.Edit(_owner);
}

}  // namespace Zelmor
