#pragma once

#include "app-frame/juice/JuiceMachine.h"
#include "app-frame/screens/IScreen.h"

namespace Zelmor {

/// A screen that comes and goes with a movement: it fades, unless the scene gives it flows of its own.
/// Whatever the movement changed is put back when it ends.
class JuiceUIScreen : public Component, public IScreen {
 public:
  JuiceUIScreen();

  JuiceMachine show{*this}, hide{*this};

  Event<>& onShow() override { return show.onStart; }
  Event<>& onShowComplete() override { return show.onComplete; }
  Event<>& onHide() override { return hide.onStart; }
  Event<>& onHideComplete() override { return hide.onComplete; }

  /// Ends a movement the other way first.
  void Show() override;
  void Hide() override;
  Ref<CanvasGroup> canvasGroup() const override { return _canvasGroup; }

 protected:
  virtual void OnDoShow() {}
  virtual void OnDoHide() {}

 private:
  const Ref<CanvasGroup> _canvasGroup;
};

}  // namespace Zelmor
