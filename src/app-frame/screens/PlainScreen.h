#pragma once

#include "app-frame/screens/IScreen.h"
#include "engine/ui/CanvasGroup.h"

namespace Zelmor {

/// A screen without an animation of its own: showing and hiding complete at once, or when other code says so.
class PlainScreen : public Component, public IScreen {
 public:
  /// Show and Hide don't complete until other code calls InvokeShowComplete or InvokeHideComplete.
  bool isManualInvokeCompleteEvents = false;

  void Show() override {
    _onShow();
    if (!isManualInvokeCompleteEvents) InvokeShowComplete();
  }
  void Hide() override {
    _onHide();
    if (!isManualInvokeCompleteEvents) InvokeHideComplete();
  }
  void InvokeShowComplete() { _onShowComplete(); }
  void InvokeHideComplete() { _onHideComplete(); }

  Event<>& onShow() override { return _onShow; }
  Event<>& onShowComplete() override { return _onShowComplete; }
  Event<>& onHide() override { return _onHide; }
  Event<>& onHideComplete() override { return _onHideComplete; }
  Ref<CanvasGroup> canvasGroup() const override { return _canvasGroup; }

 private:
  const Ref<CanvasGroup> _canvasGroup = GetOrAttach<CanvasGroup>();
  Event<> _onShow, _onShowComplete, _onHide, _onHideComplete;
};

template <class T>
class ScreenOf : public PlainScreen, public IScreenOf<T> {
 public:
  Event<T> onUpdateData;
  void UpdateData(T data) override { onUpdateData(std::move(data)); }
};

}  // namespace Zelmor
