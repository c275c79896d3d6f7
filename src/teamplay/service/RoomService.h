#pragma once

#include <deque>

#include "engine/core/Scene.h"
#include "teamplay/service/CallbackListeners.h"
#include "teamplay/service/RoomLink.h"

namespace Tandrel::Multiplayer {

/// This device's side of the back end's rooms. Operations return at once; listeners hear what comes of them,
/// in the one order that the server has given to all that happens in the room.
class RoomService {
 public:
  struct Settings {
    std::string gameVersion;  ///< Only devices of one version meet.
    std::string fixedRegion;
    bool isOfflineMode = false;
  };
  struct RoomOptions {
    int maxPlayers = 0;
    PropertyTable properties;
    std::vector<std::string> listed;
  };

  /// Seconds without an answer after which the server counts as gone.
  static constexpr float patience = 12;

  /// Whether all devices load the scene that the master client loads.
  bool automaticallySyncScene = false;
  /// Which scenes another device may have this one load.
  std::vector<std::string> acceptedScenes;

  /// From `Connect` on, also before the server has answered.
  bool isConnected() const { return bool(_link); }
  bool inLobby() const { return !_lobby.empty(); }
  bool inRoom() const { return bool(_room); }
  bool isMasterClient() const { return _room && _room->master == _localPlayer->number; }
  bool isLoadingLevel() const { return bool(_sceneLoad); }
  /// Whether a latecomer is still being told what happened in the room before.
  bool isReplaying() const { return _historyLeft > 0; }
  const std::shared_ptr<Player>& localPlayer() const { return _localPlayer; }
  const std::shared_ptr<Room>& currentRoom() const { return _room; }
  const std::string& currentLobby() const { return _lobby; }

  const Settings& settings() const { return _settings; }
  const std::string& region() const { return _region; }
  std::string serverAddress() const { return _link ? _link->address : ""; }
  int roundTripMilliseconds() const { return int(_roundTrip * 1000); }

  void Connect(Settings settings);
  /// Takes effect, and is reported, inside the call.
  void Disconnect() { End(DisconnectCause::ByClient); }
  void JoinLobby(const std::string& name);
  void GetCustomRoomList(const std::string& filter);
  void JoinOrCreateRoom(const std::string& name, const RoomOptions& options);
  void LeaveRoom();

  // In a room, properties change when the server's echo comes; the local player's change at once outside one.
  void SetNickName(const std::string& name);
  void SetPlayerProperties(const PropertyTable& changes);
  /// The lobby shows the listed keys from then on, beside those that it shows already.
  void SetRoomProperties(const PropertyTable& changes, const std::vector<std::string>& listed);

  /// Replaces the scene, on every device if this is the master client and scenes are synchronised. Messages
  /// wait until the new scene has had its first frame.
  void LoadLevel(const std::string& scene);
  /// For everybody in the room, the sender and those who come later included.
  void RaiseEvent(int code, const JSONNode& content);
  void Send(const char* operation, JSONNode details = {});
  /// Keeps further messages back until the next frame.
  void HoldMessages() { _isHeld = true; }

  /// Waits until the server has answered all that was sent, for programs whose clock runs faster than the
  /// real one. The next frame reports it.
  void CatchUp();

 private:
  class Pump;

  void Poll();
  void TakeIn();
  void KeepAlive();
  void Ping();
  void Dispatch(const JSONNode& message);
  void End(DisconnectCause cause);
  void LoadHere(const std::string& scene);
  void AddPlayer(const JSONNode& description);

  void OnWelcome(const JSONNode& message);
  void OnBye(const JSONNode& message);
  void OnLobby(const JSONNode& message);
  void OnRooms(const JSONNode& message);
  template <auto event>
  void OnFailed(const JSONNode& message);
  template <auto event>
  void PassOn(const JSONNode& message);
  void OnJoined(const JSONNode& message);
  void OnLeft(const JSONNode& message);
  void OnEnter(const JSONNode& message);
  void OnExit(const JSONNode& message);
  void OnRoomProperties(const JSONNode& message);
  void OnPlayerProperties(const JSONNode& message);
  void OnEvent(const JSONNode& message);
  void OnScene(const JSONNode& message);

  Settings _settings;
  std::unique_ptr<RoomLink> _link;
  Ref<Component> _pump;
  std::deque<JSONNode> _inbox;
  bool _isWelcome = false, _isHeld = false, _isLeaving = false;
  int _historyLeft = 0;
  SceneOperationHandle _sceneLoad;

  const std::shared_ptr<Player> _localPlayer = std::make_shared<Player>();
  std::shared_ptr<Room> _room;
  std::string _lobby, _region;

  int _lastPing = 0, _lastPong = 0;
  double _pingedAt = 0, _roundTrip = 0;
  float _silence = 0;
};

RoomService& roomService();

namespace NetworkUtilities {

/// Does nothing on any other device.
template <class Action>
void RunIfMasterClient(Action action) {
  if (roomService().isMasterClient()) action();
}

}  // namespace NetworkUtilities
}  // namespace Tandrel::Multiplayer
