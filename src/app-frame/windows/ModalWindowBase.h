#pragma once

#include "app-frame/juice/JuiceUIScreen.h"

namespace Engine {
class Canvas;
}

namespace Zelmor {

/// A window over every scene. A tint keeps fingers from what lies behind, and the window takes them itself
/// only while it is fully there. Builders show and hide it.
class ModalWindowBase : public JuiceUIScreen {
 public:
  ModalWindowBase();

  Event<> onTintPressed;
  bool shouldUseOnTintPressedEvent = true;
  /// Without a tint, what lies behind stays in use.
  void shouldUseTint(bool value);

  bool isShown() const { return _isShown; }
  /// On top of the other windows.
  void Show() override;
  void Hide() override;

  /// Each request to show the window begins with this.
  virtual void OnInit() {}

 private:
  class Tint;

  bool _isShown = false;
  Ref<Tint> _tint;
};

/// In front of a game's pause and help, and of the lessons' loading screen.
constexpr int modalWindowOrder = 10'000;
/// What all windows lie on.
Canvas& ModalWindowCanvas();

}  // namespace Zelmor
