#pragma once

#include "app-frame/forms/Form.h"
#include "app-frame/windows/ModalWindowBuilderBase.h"
#include "engine/ui/Button.h"
#include "foundation/events/GameEvent.h"
#include "foundation/variables/GenericReference.h"

namespace Zelmor {

/// A button as a builder describes it.
struct ButtonBuilder {
  StringReference label = "OK";
  bool isActive = true;  ///< Whether the window shows the button.
  bool hideWindowOnPress = true;
  std::vector<Ref<GameEvent>> events = {};  ///< Raised by a press.
  Event<> actions = {};                     ///< Run by a press, after `events`.

  /// Leaves `label` and `actions` as they are.
  void Clear() {
    hideWindowOnPress = true;
    events.clear();
  }
};

/// A window with a header, a text and a confirm button.
class ModalWindowUI : public ModalWindowBase {
 public:
  explicit ModalWindowUI(Anchor anchor = Centre);

  const Ref<Tandrel::Form> card;
  const Ref<Label> body;
  const Ref<Button> confirmButton;

  void SetText(const std::string& header, const std::string& text);
  /// Keeps a reference to `description`, which must outlive the window.
  void SetButton(const Ref<Button>& button, const ButtonBuilder& description);
};

/// The builder of a ModalWindowUI: its texts, its confirm button and its tint.
template <class Window>
class ModalWindowBuilder : public ModalWindowBuilderBase<Window> {
 public:
  StringReference header, body;
  ButtonBuilder confirmButton;
  bool shouldUseTint = true, shouldUseOnTintPressedEvent = true;

  void Clear() override { confirmButton.Clear(); }

 protected:
  void SetContent(Window& window) override {
    window.SetText(header, body);
    window.SetButton(window.confirmButton, confirmButton);
    window.shouldUseTint(shouldUseTint);
    window.shouldUseOnTintPressedEvent = shouldUseOnTintPressedEvent;
  }
};

}  // namespace Zelmor
