#pragma once

#include "app-frame/windows/ModalWindowUI.h"

namespace Zelmor {

/// A question with up to three answers.
class DialogModalWindow : public ModalWindowUI {
 public:
  const Ref<Button> optional1Button = card->Add<Button>("", Theme::secondary);
  const Ref<Button> optional2Button = card->Add<Button>("", Theme::secondary);
};

class DialogModalWindowBuilder : public ModalWindowBuilder<DialogModalWindow> {
 public:
  ButtonBuilder option1Button{.isActive = false}, option2Button{.isActive = false};

  void Clear() override {
    ModalWindowBuilder::Clear();
    for (ButtonBuilder* option : {&option1Button, &option2Button}) {
      option->Clear();
      option->isActive = false;
    }
  }

 protected:
  void SetContent(DialogModalWindow& window) override {
    ModalWindowBuilder::SetContent(window);
    window.SetButton(window.optional1Button, option1Button);
    window.SetButton(window.optional2Button, option2Button);
  }
};

}  // namespace Zelmor
