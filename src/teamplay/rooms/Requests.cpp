#include "teamplay/rooms/Requests.h"

#include "backend/startup/AppVersion.h"
#include "engine/core/App.h"
#include "engine/data/Format.h"
#include "teamplay/rooms/Activities.h"

namespace Tandrel::Multiplayer {

namespace {

/// The listeners of a request that has been sent. They are kept until `Finish` or the end of the connection.
class PendingRequest : public NetworkCallbacksListener {
 public:
  static PendingRequest& Begin() {
    PendingRequest& request = *pending().emplace_back(new PendingRequest);
    request.AddCallbackTarget();
    request.FinishOn(request.connection.onDisconnected);
    return request;
  }

  template <class... Args>
  void FinishOn(Event<Args...>& event) {
    event +=
        [this] { std::erase_if(pending(), [this](const auto& request) { return request.get() == this; }); };
  }

 private:
  static std::vector<std::unique_ptr<PendingRequest>>& pending() {
    return RunState<std::vector<std::unique_ptr<PendingRequest>>>();
  }
};

void MoveRoom(ActivityRoomStatus status, const Ref<SceneLoader>& scene) {
  if (!scene) return;
  ActivityRoomProperties().status.value(status);
  roomService().LoadLevel(scene->sceneName);
}

}  // namespace

void ConnectRequest::Send() const {
  RoomService& service = roomService();
  if (service.isConnected()) return _onFailToConnect("Already connected to the network.");
  PendingRequest& request = PendingRequest::Begin();
  request.connection.onConnected = _onConnected;
  request.connection.onConnectedToMaster = _onConnectedToMaster;
  request.connection.onConnectedToMaster += [] { JoinSQLLobbyRequest().Send(); };
  request.lobby.onJoinedLobby = _onJoinedLobby;
  request.FinishOn(request.lobby.onJoinedLobby);

  WriteIdentity();
  service.automaticallySyncScene = true;
  service.acceptedScenes = TandrelMultiplayer::roomScenes();
  service.Connect({AppVersionConfig::GetAppVersion(), _region, _isOfflineMode});
}

void ConnectRequest::WriteIdentity() const {
  if (!_userIdentity.isValid()) return UserIdentityPlayerProperties::SetDummy();
  UserIdentityPlayerProperties identity;
  identity.id.value(_userIdentity.id);
  identity.teamId.value(_userIdentity.teamId);
  identity.name(_userIdentity.name);
  identity.type.value(_userIdentity.type);
  identity.avatarCode.value(_userIdentity.avatarCode);
}

void JoinSQLLobbyRequest::Send() const { roomService().JoinLobby("sqlLobby"); }

FetchRoomListRequest& FetchRoomListRequest::SetSQLFilter(const std::vector<std::string>& values) {
  return Set(_filter, Join(values, ";"));
}

void FetchRoomListRequest::Send() const {
  PendingRequest& request = PendingRequest::Begin();
  request.lobby.onRoomListUpdate = _onGet;
  request.FinishOn(request.lobby.onRoomListUpdate);
  roomService().GetCustomRoomList(_filter);
}

void JoinOrCreateRoomRequest::Send() const {
  if (_roomName.empty()) return;
  PendingRequest& request = PendingRequest::Begin();
  MatchmakingCallbacksListener& matchmaking = request.matchmaking;
  matchmaking.onCreatedRoom = _onCreateRoom;
  matchmaking.onCreateRoomFailed = _onCreateRoomFailed;
  matchmaking.onJoinedRoom = _onJoinedRoom;
  matchmaking.onJoinRoomFailed = _onJoinedRoomFailed;
  matchmaking.onJoinRandomFailed = _onJoinedRandomFailed;
  request.FinishOn(matchmaking.onJoinedRoom);
  request.FinishOn(matchmaking.onJoinRoomFailed);
  request.FinishOn(matchmaking.onJoinRandomFailed);

  const UserIdentityPlayerProperties identity;
  const JSONNode id = ToWire(identity.id.value()), teamId = ToWire(identity.teamId.value());
  roomService().JoinOrCreateRoom(
      _roomName,
      {.maxPlayers = _maxPlayers,
       .properties = JSONNode().Set("userId", id).Set("teamId", teamId).Set("C0", id).Set("C1", teamId),
       .listed = {"userId", "C0", "teamId", "C1"}});
}

void LeaveRoomRequest::Send() const {
  if (!roomService().inRoom()) return;
  PendingRequest& request = PendingRequest::Begin();
  request.matchmaking.onLeftRoom = _onLeftRoom;
  request.connection.onConnectedToMaster += [] { JoinSQLLobbyRequest().Send(); };
  request.FinishOn(request.connection.onConnectedToMaster);
  roomService().LeaveRoom();
}

void DisconnectRequest::Send() const {
  ConnectionCallbacksListener connection;
  connection.onDisconnected = _onDisconnected;
  connection.AddCallbackTarget();
  roomService().Disconnect();
}

void StartActivityRequest::Send() const { MoveRoom(ActivityRoomStatus::Running, _activityScene); }
void EndActivityRequest::Send() const { MoveRoom(ActivityRoomStatus::Open, _endActivityScene); }

std::string SQLLobbyFilter::UserIdAndTeamId(const UserIdentityPlayerProperties& identity) {
  return Format("C0 == {0} AND C1 == {1}", identity.id.value(), identity.teamId.value());
}

}  // namespace Tandrel::Multiplayer
