#pragma once

#include "app-frame/juice/JuiceMachine.h"

namespace Engine {
class CanvasGroup;
}

namespace Zelmor {

/// A screen that comes and goes with a movement: it fades, unless the scene gives it flows of its own.
/// Whatever the movement changed is put back when it ends.
class JuiceUIScreen : public Component {
 public:
  JuiceUIScreen();

  JuiceMachine show{*this}, hide{*this};

  Event<>& onShow() { return show.onStart; }
  Event<>& onShowComplete() { return show.onComplete; }
  Event<>& onHide() { return hide.onStart; }
  Event<>& onHideComplete() { return hide.onComplete; }

  /// Ends a movement the other way first.
  void Show();
  void Hide();
  Ref<CanvasGroup> canvasGroup() const;

 protected:
  virtual void OnDoShow() {}
  virtual void OnDoHide() {}
};

}  // namespace Zelmor
