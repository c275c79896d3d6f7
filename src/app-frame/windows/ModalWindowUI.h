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
  bool isActive = true;  ///< Else the window does without.
  bool hideWindowOnPress = true;
  std::vector<Ref<GameEvent>> events = {};  ///< A press raises them,
  Event<> actions = {};                     ///< then runs these.

  /// Label and actions stay.
  void Clear() {
    hideWindowOnPress = true;
    events.clear();
  }
};

/// A window that says something and has a button below.
class ModalWindowUI : public ModalWindowBase {
 public:
  explicit ModalWindowUI(Anchor anchor = Centre);

  const Ref<Tandrel::Form> card;
  const Ref<Label> body;
  const Ref<Button> confirmButton;

  void SetText(const std::string& header, const std::string& text);
  /// The description has to last as long as the window.
  void SetButton(const Ref<Button>& button, const ButtonBuilder& description);
};

/// What all builders of such windows describe.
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
