#pragma once

#include "app-frame/web-pages/URLOpener.h"
#include "engine/core/Component.h"

namespace Engine {
class Canvas;
}

namespace Zelmor {

/// Shows a web page over the app. There is no browser inside the app, so it offers the system's.
class WebViewManager : public Component {
 public:
  Event<> onOpen, onStarted, onLoaded, onError, onClosed;

  /// Does nothing while a page is open or when the address isn't valid.
  void Open(const Ref<URLOpener>& opener);
  void Close();
  bool isOpen() const { return bool(_view); }

 private:
  void OnDisabled() override { Close(); }
  void LeaveFor(const std::string& address);

  Ref<Canvas> _view;
};

}  // namespace Zelmor
