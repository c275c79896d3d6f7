#pragma once

#include "engine/core/Component.h"
#include "teamplay/service/CallbackListeners.h"

namespace Tandrel::Multiplayer {

/// Every scene of team play has one. It leads the child back to the ship when the connection is lost, and
/// ends the connection when the child goes elsewhere, so that no room waits for a device that isn't there.
class ConnectionKeeper : public Component {
 public:
  static void ReturnToShip();
  /// Leaves the room for the choice of boats.
  static void ReturnToZone();

 private:
  void OnCreate() override;
  void OnAppPause(bool isPaused) override;
  void OnDestroyed() override;

  void OnDisconnected(DisconnectCause cause);

  ConnectionCallbacksListener _connection;
};

}  // namespace Tandrel::Multiplayer
