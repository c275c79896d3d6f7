#pragma once

#include "engine/core/Event.h"
#include "teamplay/service/Room.h"

namespace Tandrel::Multiplayer {

enum class DisconnectCause { ByClient, Unreachable, Refused, Lost, Timeout };

/// Raises its events as the room service reports things, from `AddCallbackTarget` until
/// `RemoveCallbackTarget` or its own end.
class ServiceCallbacksListener : public Object {
 public:
  virtual void AddCallbackTarget();
  virtual void RemoveCallbackTarget();
};

// What comes as a JSONNode is passed on as the service sent it. The back end's own rooms send nothing of the
// kind, since they have no regions, friends or statistics.

struct ConnectionCallbacksListener : ServiceCallbacksListener {
  Event<> onConnected, onConnectedToMaster;
  Event<std::string> onCustomAuthenticationFailed;
  Event<const JSONNode&> onCustomAuthenticationResponse;
  Event<DisconnectCause> onDisconnected;
  Event<const JSONNode&> onRegionListReceived;
};

struct LobbyCallbacksListener : ServiceCallbacksListener {
  Event<> onJoinedLobby, onLeftLobby;
  Event<const JSONNode&> onLobbyStatisticsUpdate;
  Event<const std::vector<RoomInfo>&> onRoomListUpdate;
};

struct MatchmakingCallbacksListener : ServiceCallbacksListener {
  Event<> onCreatedRoom, onJoinedRoom, onLeftRoom;
  Event<const JSONNode&> onFriendListUpdate;
  // With the service's code and message.
  Event<int, std::string> onCreateRoomFailed, onJoinRoomFailed, onJoinRandomFailed;
};

struct InRoomCallbacksListener : ServiceCallbacksListener {
  Event<const Player&> onMasterClientSwitched, onPlayerEnteredRoom, onPlayerLeftRoom;
  // With the properties that have changed.
  Event<const Player&, const PropertyTable&> onPlayerPropertiesUpdate;
  Event<const PropertyTable&> onRoomPropertiesUpdate;
};

struct WebRpcCallbacksListener : ServiceCallbacksListener {
  Event<const JSONNode&> onWebRpcResponse;
};

struct ErrorInfoCallbacksListener : ServiceCallbacksListener {
  Event<std::string> onErrorInfo;  ///< Why the service is about to close the connection.
};

struct EventCallbacksListener : ServiceCallbacksListener {
  Event<int, const JSONNode&> onEvent;  ///< The code and content given to `RoomService::RaiseEvent`.
};

/// One listener for each side of a connection's life, registered together.
struct NetworkCallbacksListener : ServiceCallbacksListener {
  ConnectionCallbacksListener connection;
  LobbyCallbacksListener lobby;
  MatchmakingCallbacksListener matchmaking;
  InRoomCallbacksListener inRoom;
  WebRpcCallbacksListener webRpc;
  ErrorInfoCallbacksListener errorInfo;

  void AddCallbackTarget() override;
  void RemoveCallbackTarget() override;

 private:
  std::vector<ServiceCallbacksListener*> all() {
    return {&connection, &lobby, &matchmaking, &inRoom, &webRpc, &errorInfo};
  }
};

/// The registered listeners, in the order of their registration.
std::vector<Ref<ServiceCallbacksListener>>& CallbackTargets();

}  // namespace Tandrel::Multiplayer
