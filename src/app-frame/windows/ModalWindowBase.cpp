#include "app-frame/windows/ModalWindowBase.h"

#include "app-frame/juice/JuiceFlows.h"
#include "engine/core/App.h"
#include "engine/input/Keyboard.h"
#include "engine/input/Pointer.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Theme.h"

namespace Zelmor {

class ModalWindowBase::Tint : public Panel, public IPointerHandler {
 public:
  explicit Tint(ModalWindowBase& window) : Panel(Theme::tint), _window(window) {}

 private:
  void OnPointerDown(Pointer&) override {
    if (_window.isShown() && _window.shouldUseOnTintPressedEvent) _window.onTintPressed();
  }

  ModalWindowBase& _window;
};

ModalWindowBase::ModalWindowBase() {
  constexpr float beyond = -1000;  // the tint must cover the screen even while the window is scaled down
  _tint = Fill(beyond).Add<Tint>(*this);
  rect().CoverParent();
  rect().padding = {Theme::margin, Theme::margin};
  show.flows = {PopIn()};
  hide.flows = {PopOut()};
  onShowComplete() += {this, [this] { canvasGroup()->interactable(true); }};
  onHideComplete() += {this, [this] { SetActive(_isShown); }};
  App::Current().scenes.onUnloaded += {this, [this](int) {
                                         if (!_scene) Hide();
                                       }};
}

void ModalWindowBase::shouldUseTint(bool value) { _tint->enabled(value); }

void ModalWindowBase::Show() {
  object().SetLast();
  _scene = App::Current().scenes.active();
  if (std::exchange(_isShown, true)) return;
  SetActive(true);
  Keyboard::Current().Focus(nullptr);
  canvasGroup()->interactable(false);
  JuiceUIScreen::Show();
}

void ModalWindowBase::Hide() {
  if (!std::exchange(_isShown, false)) return;
  JuiceUIScreen::Hide();
  canvasGroup()->interactable(false);
}

Canvas& ModalWindowCanvas() {
  struct Sheet {
    Ref<Canvas> canvas =
        App::Current().scenes.persistent().Named("ModalWindows").Add<Canvas>(Layer::Modal, modalWindowOrder);
  };
  return *RunState<Sheet>().canvas;
}

}  // namespace Zelmor
