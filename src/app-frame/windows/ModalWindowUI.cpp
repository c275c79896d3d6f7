#include "app-frame/windows/ModalWindowUI.h"

namespace Zelmor {

ModalWindowUI::ModalWindowUI(Anchor anchor)
    : card(At(anchor).Add<Tandrel::Form>("")),
      body(card->Add<Label>("", Theme::body)),
      confirmButton(card->Add<Button>("")) {}

void ModalWindowUI::SetText(const std::string& header, const std::string& text) {
  card->Title(header);
  body->text(text);
  body->SetActive(!text.empty());
}

void ModalWindowUI::SetButton(const Ref<Button>& button, const ButtonBuilder& description) {
  button->label->text(description.label);
  button->SetActive(description.isActive);
  button->onClicked.Clear();
  button->onClicked += {this, [this, &description] {
                          // a copy, since a handler may change the builder
                          const ButtonBuilder pressed = description;
                          if (pressed.hideWindowOnPress) Hide();
                          for (const Ref<GameEvent>& event : pressed.events) event->Raise();
                          pressed.actions();
                        }};
}

}  // namespace Zelmor
