#pragma once

#include "engine/core/Component.h"
#include "engine/device/Device.h"
#include "foundation/tools/ScriptableConfigBase.h"
#include "foundation/variables/GenericReference.h"
#include "foundation/web/WebRequestError.h"

namespace Tandrel {

/// Probes an address to find out whether the internet answers. It raises one event when the connection is
/// lost, and one when it is back.
class InternetReachability : public ScriptableConfigBase<InternetReachability> {
 public:
  StringReference endPoint;
  int timeoutSeconds = 2;

  Event<WebRequestError> onError;
  Event<> onErrorResolved;
  /// The transient events drop their handlers once they are raised.
  Event<WebRequestError> onErrorTransient;
  Event<> onErrorResolvedTransient;

  using ScriptableConfigBase::Instance;
  /// Starts a check now, and another whenever the device's network changes. The app's start calls it.
  static void Initialize();

  bool isReachable() const { return _isReachable; }
  Task<bool> CheckAsync();

 private:
  void TriggerErrorEvent(const WebRequestError& error);
  void TriggerErrorResolvedEvent();

  NetworkReachability _networkReachability = NetworkReachability::NotReachable;
  bool _isReachable = false, _hasEncounteredError = false;
};

/// Raises its event with the device's kind of network on its first frame, and again at each change.
class InternetReachabilityWatcher : public Component {
 public:
  Event<NetworkReachability> onNetworkReachabilityChanged;

 private:
  void OnFrame() override;

  std::optional<NetworkReachability> _networkReachability;
};

/// Passes the events of `InternetReachability` on to a scene, with one event for each kind of error.
class InternetReachabilityEventListener : public Component {
 public:
  Event<> onNetworkError, onServerError, onExceptionError, onErrorResolved;

 private:
  void OnEnabled() override;
  void OnError(const WebRequestError& error);
};

}  // namespace Tandrel
