#pragma once

#include "app-frame/juice/JuiceUIScreen.h"

namespace Engine {
class Canvas;
}

namespace Zelmor {

/// A window over every scene. A tint blocks input to what lies behind, and the window itself takes input only
/// while it is fully shown. It goes with the scene that was active at `Show`, since whoever asked may be gone
/// with that scene. Code shows and hides it through a ModalWindowBuilderBase.
class ModalWindowBase : public JuiceUIScreen {
 public:
  ModalWindowBase();

  Event<> onTintPressed;
  bool shouldUseOnTintPressedEvent = true;
  /// Without a tint, what lies behind stays in use.
  void shouldUseTint(bool value);

  bool isShown() const { return _isShown; }
  /// Shows the window on top of the other windows.
  void Show() override;
  void Hide() override;

  /// Called first in each `Show` of a builder, before the content is set.
  virtual void OnInit() {}

 private:
  class Tint;

  bool _isShown = false;
  Ref<Scene> _scene;
  Ref<Tint> _tint;
};

/// The sorting order of the windows: in front of a game's pause and help, and of the lessons' loading screen.
constexpr int modalWindowOrder = 10'000;
/// The canvas of all windows, in the persistent scene.
Canvas& ModalWindowCanvas();

}  // namespace Zelmor
