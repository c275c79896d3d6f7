#pragma once

#include "app-frame/juice/JuiceMachine.h"
#include "app-frame/screens/IScreen.h"

namespace Zelmor {

/// A screen that is shown and hidden by two juice machines. They fade, unless the scene gives them other
/// flows, and revert what they have changed when they end.
class JuiceUIScreen : public Component, public IScreen {
 public:
  JuiceUIScreen();

  JuiceMachine show{*this}, hide{*this};

  Event<>& onShow() override { return show.onStart; }
  Event<>& onShowComplete() override { return show.onComplete; }
  Event<>& onHide() override { return hide.onStart; }
  Event<>& onHideComplete() override { return hide.onComplete; }

  /// Show and Hide first complete the opposite animation, if that is playing.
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
