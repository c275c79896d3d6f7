#include "backend/startup/InternetReachability.h"

#include "backend/account/calls/ProgressSaver.h"
#include "backend/server/BackEndAddress.h"
#include "engine/core/App.h"
#include "engine/device/Files.h"
#include "engine/web/Web.h"

namespace Tandrel {

static const AssetOf<BackEndFile> ping("Reachability Address", [](BackEndFile& file) {
  file.setting = "reachability-address";
  file.path = "/ping";
});

static const ConfigOf<InternetReachability> config([](InternetReachability& config) {
  config.endPoint = ping;
});

static const AtStart start(AtStart::When::BeforeFirstScene, [] {
  // The server inside the app needs no network, so only another back end is watched.
  if (!BackEndAddress::setting().empty()) InternetReachability::Initialize();
});

void InternetReachability::Initialize() {
  Scene& persistent = App::Current().scenes.persistent();
  const auto listener = persistent.Add<InternetReachabilityEventListener>();
  listener->onErrorResolved += {listener, [] { ProgressSaver::SendUnsent(); }};
  const auto watcher = persistent.Add<InternetReachabilityWatcher>();
  watcher->onNetworkReachabilityChanged += {watcher, [](NetworkReachability) { Instance().CheckAsync(); }};
}

Task<bool> InternetReachability::CheckAsync() {
  const NetworkReachability now = Device::networkReachability();
  if (std::exchange(_networkReachability, now) != now && now == NetworkReachability::NotReachable) {
    TriggerErrorEvent(WebRequestError::NetworkError("Device is not connected to the internet."));
    co_return false;
  }
  const WebResponse response =
      co_await Web::Send({.address = endPoint,
                          .timeOut = double(timeoutSeconds),
                          .toFile = DataFolder::path() + "/internet-reachability.txt"});
  // An answer that can't be written to the file, as on a full disk, still shows that the internet is there.
  const bool hasAnswered =
      response.status / 100 == 2 && response.outcome == WebResponse::Outcome::UnusableData;
  const std::optional<WebRequestError> error = hasAnswered ? std::nullopt : TryGetWebRequestError(response);
  if (error) {
    TriggerErrorEvent(*error);
  } else {
    TriggerErrorResolvedEvent();
  }
  co_return _isReachable;
}

void InternetReachability::TriggerErrorEvent(const WebRequestError& error) {
  _isReachable = false;
  if (std::exchange(_hasEncounteredError, true)) return;
  onError(error);
  std::exchange(onErrorTransient, {})(error);
}

void InternetReachability::TriggerErrorResolvedEvent() {
  _isReachable = true;
  if (!std::exchange(_hasEncounteredError, false)) return;
  onErrorResolved();
  std::exchange(onErrorResolvedTransient, {})();
}

void InternetReachabilityWatcher::OnFrame() {
  const NetworkReachability now = Device::networkReachability();
  if (std::exchange(_networkReachability, now) != now) onNetworkReachabilityChanged(now);
}

void InternetReachabilityEventListener::OnEnabled() {
  InternetReachability& reachability = InternetReachability::Instance();
  Listen(reachability.onError, [this](const WebRequestError& error) { OnError(error); });
  Listen(reachability.onErrorResolved, [this] { onErrorResolved(); });
}

void InternetReachabilityEventListener::OnError(const WebRequestError& error) {
  switch (error.errorType) {
    case WebRequestError::ErrorType::ServerError: return onServerError();
    case WebRequestError::ErrorType::NetworkError: return onNetworkError();
    case WebRequestError::ErrorType::ExceptionError: return onExceptionError();
  }
}

}  // namespace Tandrel
