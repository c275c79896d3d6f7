#pragma once

#include "engine/core/Component.h"
#include "engine/device/Device.h"
#include "foundation/tools/ScriptableConfigBase.h"
#include "foundation/variables/GenericReference.h"
#include "foundation/web/WebRequestError.h"

namespace Tandrel {

/// Finds out whether the internet answers, and tells once when it stops and once when it is back.
class InternetReachability : public ScriptableConfigBase<InternetReachability> {
 public:
  StringReference endPoint;
  int timeoutSeconds = 2;

  Event<WebRequestError> onError;
  Event<> onErrorResolved;
  /// Whoever listens to these hears the next one only.
  Event<WebRequestError> onErrorTransient;
  Event<> onErrorResolvedTransient;

  using ScriptableConfigBase::Instance;
  /// Has it checked now and whenever the device's network changes; the app's start does that.
  static void Initialize();

  bool isReachable() const { return _isReachable; }
  Task<bool> CheckAsync();

 private:
  void TriggerErrorEvent(const WebRequestError& error);
  void TriggerErrorResolvedEvent();

  NetworkReachability _networkReachability = NetworkReachability::NotReachable;
  bool _isReachable = false, _hasEncounteredError = false;
};

/// Tells the device's network on its first frame, and each change of it.
class InternetReachabilityWatcher : public Component {
 public:
  Event<NetworkReachability> onNetworkReachabilityChanged;

 private:
  void OnFrame() override;

  std::optional<NetworkReachability> _networkReachability;
};

/// Tells a scene of the connection, with the errors by their kind.
class InternetReachabilityEventListener : public Component {
 public:
  Event<> onNetworkError, onServerError, onExceptionError, onErrorResolved;

 private:
  void OnEnabled() override;
  void OnError(const WebRequestError& error);
};

}  // namespace Tandrel
