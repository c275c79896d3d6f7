#pragma once

#include "app-frame/scenes/SceneLoader.h"
#include "teamplay/rooms/Properties.h"

namespace Tandrel::Multiplayer {

/// Something asked of the room service. Nobody needs to keep a request: what it has sent goes on until the
/// answer comes or the connection ends.
///
///   JoinOrCreateRoomRequest().SetRoomName("lion").SetOnJoinedRoom({this, &Quay::GoAboard}).Send();
template <class Self>
class Request {
 protected:
  template <class Field>
  Self& Set(Field& field, std::type_identity_t<Field> value) {
    field = std::move(value);
    return static_cast<Self&>(*this);
  }
};

/// Connects as that user, or else as a dummy, and joins the lobby.
class ConnectRequest : public Request<ConnectRequest> {
 public:
  struct UserIdentity {
    int id = 0, teamId = 0;
    std::string name;
    UserType type = UserType::Learner;
    PhonemeKey avatarCode = PhonemeKey::MISSING;

    bool isValid() const { return !name.empty() && avatarCode != PhonemeKey::NONE; }
  };

  auto& SetUserIdentity(UserIdentity value) { return Set(_userIdentity, std::move(value)); }
  auto& SetRegion(std::string value) { return Set(_region, std::move(value)); }
  auto& SetIsOfflineMode(bool value) { return Set(_isOfflineMode, value); }
  auto& SetOnConnected(Event<> value) { return Set(_onConnected, std::move(value)); }
  auto& SetOnConnectedMaster(Event<> value) { return Set(_onConnectedToMaster, std::move(value)); }
  auto& SetOnJoinedLobby(Event<> value) { return Set(_onJoinedLobby, std::move(value)); }
  auto& SetOnFailConnect(Event<std::string> value) { return Set(_onFailToConnect, std::move(value)); }
  void Send() const;

 private:
  void WriteIdentity() const;

  UserIdentity _userIdentity;
  std::string _region;
  bool _isOfflineMode = false;
  Event<> _onConnected, _onConnectedToMaster, _onJoinedLobby;
  Event<std::string> _onFailToConnect;
};

struct JoinSQLLobbyRequest {
  void Send() const;
};

/// Can be sent again and again.
class FetchRoomListRequest : public Request<FetchRoomListRequest> {
 public:
  FetchRoomListRequest& SetSQLFilter(const std::vector<std::string>& values);
  auto& SetOnGet(Event<const std::vector<RoomInfo>&> value) { return Set(_onGet, std::move(value)); }
  void Send() const;

 private:
  std::string _filter;
  Event<const std::vector<RoomInfo>&> _onGet;
};

class JoinOrCreateRoomRequest : public Request<JoinOrCreateRoomRequest> {
 public:
  using Failure = Event<int, std::string>;

  auto& SetRoomName(std::string value) { return Set(_roomName, std::move(value)); }
  auto& SetMaxPlayers(uint8_t value) { return Set(_maxPlayers, value); }
  auto& SetOnCreateRoom(Event<> value) { return Set(_onCreateRoom, std::move(value)); }
  auto& SetOnCreateRoomFailed(Failure value) { return Set(_onCreateRoomFailed, std::move(value)); }
  auto& SetOnJoinedRoom(Event<> value) { return Set(_onJoinedRoom, std::move(value)); }
  auto& SetOnJoinedRoomFailed(Failure value) { return Set(_onJoinedRoomFailed, std::move(value)); }
  auto& SetOnJoinedRandomFailed(Failure value) { return Set(_onJoinedRandomFailed, std::move(value)); }
  /// Does nothing without a name.
  void Send() const;

 private:
  std::string _roomName;
  uint8_t _maxPlayers = 8;
  Event<> _onCreateRoom, _onJoinedRoom;
  Failure _onCreateRoomFailed, _onJoinedRoomFailed, _onJoinedRandomFailed;
};

/// Leaves the room, if this device is in one, and goes back to the lobby.
class LeaveRoomRequest : public Request<LeaveRoomRequest> {
 public:
  auto& SetOnLeftRoom(Event<> value) { return Set(_onLeftRoom, std::move(value)); }
  void Send() const;

 private:
  Event<> _onLeftRoom;
};

class DisconnectRequest : public Request<DisconnectRequest> {
 public:
  auto& SetOnDisconnected(Event<DisconnectCause> value) { return Set(_onDisconnected, std::move(value)); }
  /// Does nothing while not connected.
  void Send() const;

 private:
  Event<DisconnectCause> _onDisconnected;
};

/// For the master client: marks the room as running and takes everybody to the activity.
class StartActivityRequest : public Request<StartActivityRequest> {
 public:
  auto& SetActivityScene(Ref<SceneLoader> value) { return Set(_activityScene, value); }
  void Send() const;

 private:
  Ref<SceneLoader> _activityScene;
};

/// For the master client: opens the room again and takes everybody to that scene.
class EndActivityRequest : public Request<EndActivityRequest> {
 public:
  auto& SetEndActivityScene(Ref<SceneLoader> value) { return Set(_endActivityScene, value); }
  void Send() const;

 private:
  Ref<SceneLoader> _endActivityScene;
};

namespace SQLLobbyFilter {

/// Selects the rooms that were created by that account and team.
std::string UserIdAndTeamId(const UserIdentityPlayerProperties& identity);

}  // namespace SQLLobbyFilter
}  // namespace Tandrel::Multiplayer
