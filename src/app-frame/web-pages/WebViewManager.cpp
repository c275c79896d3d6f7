#include "app-frame/web-pages/WebViewManager.h"

#include "engine/core/Scene.h"
#include "engine/device/Device.h"
#include "engine/ui/Button.h"

namespace Zelmor {

void WebViewManager::Open(const Ref<URLOpener>& opener) {
  const std::optional<Address> address = opener->uri();
  if (isOpen() || !address) return;
  onOpen();
  _view = scene().Add<Canvas>(Layer::Modal);
  _view->Fill().Add<Panel>(Theme::tint);
  const Ref<Column> card = _view->Width(900).Add<Column>(Theme::card);
  card->Add<Label>("This page opens in your browser", Theme::heading);
  card->Add<Label>(address->withoutQuery(), Theme::caption);
  const Ref<Row> buttons = card->Add<Row>();
  buttons->Add<Button>("Stay here", Theme::secondary)->onClicked += {this, &WebViewManager::Close};
  buttons->Add<Button>("Open it")->onClicked += {this, [=, this] { LeaveFor(address->text()); }};
  onStarted();
  onLoaded();
}

void WebViewManager::LeaveFor(const std::string& address) {
  if (Device::OpenAddress(address)) return Close();
  std::exchange(_view, {})->object().Destroy();
  onError();
}

void WebViewManager::Close() {
  if (!isOpen()) return;
  std::exchange(_view, {})->object().Destroy();
  onClosed();
}

}  // namespace Zelmor
