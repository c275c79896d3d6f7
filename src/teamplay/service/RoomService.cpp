#include "teamplay/service/RoomService.h"

#include <thread>

#include "engine/core/App.h"
#include "engine/core/Time.h"
#include "teamplay/service/NetworkView.h"

namespace Tandrel::Multiplayer {

/// A handler may register and unregister listeners; those that it unregisters hear no more.
template <class Listener, class... Taken, class... Args>
static void Report(Event<Taken...> Listener::* event, const Args&... args) {
  std::erase(CallbackTargets(), Ref<ServiceCallbacksListener>());
  for (const Ref<ServiceCallbacksListener>& target : std::vector(CallbackTargets())) {
    const Ref<Listener> listener = As<Listener>(target);
    if (listener && std::ranges::count(CallbackTargets(), target)) ((*listener).*event)(args...);
  }
}

static void Merge(PropertyTable& table, const PropertyTable& changes) {
  for (const auto& [key, value] : changes.members()) table.Set(key, value);
}

static JSONNode ToArray(const std::vector<std::string>& texts) {
  return JSONNode::Elements(texts.begin(), texts.end());
}

/// What a peer has sent wrongly ends the step alone, and is no fault of this app.
template <class Step>
static void IgnoreIfWrong(Step step) {
  try {
    step();
  } catch (const Error& error) {
    Log::Warning(std::string("A message from the room is ignored: ") + error.what());
  }
}

class RoomService::Pump : public Component {
  void OnFrame() override { roomService().Poll(); }
};

RoomService& roomService() { return RunState<RoomService>(); }

void RoomService::Connect(Settings settings) {
  if (_link) return;
  if (!_pump) _pump = App::Current().scenes.persistent().Named("Room service").Add<Pump>();
  _settings = std::move(settings);
  _link = _settings.isOfflineMode ? RoomLink::Offline() : RoomLink::Online();
  _silence = 0;
  _lastPong = _lastPing;
  Send("hello", JSONNode()
                    .Set("version", _settings.gameVersion)
                    .Set("region", _settings.fixedRegion)
                    .Set("nick", _localPlayer->nickName)
                    .Set("props", _localPlayer->properties));
}

void RoomService::End(DisconnectCause cause) {
  if (!_link) return;
  _link.reset();
  _inbox.clear();
  _room.reset();
  _lobby.clear();
  _isWelcome = false;
  _historyLeft = 0;
  if (cause == DisconnectCause::Refused)
    Report(&ConnectionCallbacksListener::onCustomAuthenticationFailed, "The server wants a sign-in.");
  Report(&ConnectionCallbacksListener::onDisconnected, cause);
}

void RoomService::Send(const char* operation, JSONNode details) {
  if (_link) _link->Send(details.Set("op", operation).ToJSONText());
}

void RoomService::JoinLobby(const std::string& name) { Send("lobby", JSONNode().Set("name", name)); }
void RoomService::GetCustomRoomList(const std::string& filter) {
  Send("rooms", JSONNode().Set("where", filter));
}

void RoomService::LeaveRoom() {
  _isLeaving = true;
  Send("leave");
}

void RoomService::JoinOrCreateRoom(const std::string& name, const RoomOptions& options) {
  Send("join", JSONNode()
                   .Set("name", name)
                   .Set("max", options.maxPlayers)
                   .Set("props", options.properties)
                   .Set("listed", ToArray(options.listed)));
}

void RoomService::SetNickName(const std::string& name) {
  constexpr size_t mostCharacters = 30;
  _localPlayer->nickName = ToUTF8(CodePoints(name).substr(0, mostCharacters));
  Send("playerProps", JSONNode().Set("nick", _localPlayer->nickName));
}

void RoomService::SetPlayerProperties(const PropertyTable& changes) {
  if (!_room) Merge(_localPlayer->properties, changes);
  Send("playerProps", JSONNode().Set("props", changes));
}

void RoomService::SetRoomProperties(const PropertyTable& changes, const std::vector<std::string>& listed) {
  Send("roomProps", JSONNode().Set("props", changes).Set("listed", ToArray(listed)));
}

void RoomService::RaiseEvent(int code, const JSONNode& content) {
  Send("event", JSONNode().Set("code", code).Set("data", content).Set("keep", true));
}

void RoomService::LoadLevel(const std::string& scene) {
  if (automaticallySyncScene && isMasterClient()) return Send("scene", JSONNode().Set("name", scene));
  LoadHere(scene);
}

void RoomService::LoadHere(const std::string& scene) { _sceneLoad = App::Current().scenes.Load(scene); }

void RoomService::Poll() {
  _isHeld = isLoadingLevel();
  if (_sceneLoad && _sceneLoad->isDone) _sceneLoad.reset();
  if (!_link) return;
  // A master client could send more moves than one a frame. Those stay with the server, which bounds them.
  constexpr size_t mostWaiting = 2000;
  if (_inbox.size() < mostWaiting) TakeIn();
  const auto isFree = [this] { return _link && !_isHeld && !isLoadingLevel(); };
  while (isFree() && !_inbox.empty()) {
    const JSONNode message = std::move(_inbox.front());
    _inbox.pop_front();
    if (_historyLeft > 0) --_historyLeft;
    IgnoreIfWrong([&] { Dispatch(message); });
  }
  if (isFree()) KeepAlive();
}

void RoomService::TakeIn() {
  for (const std::string& text : _link->Receive()) {
    _silence = 0;
    IgnoreIfWrong([&] {
      JSONNode message = JSONNode::Parse(text);
      if (message["ev"].text() != "pong") return _inbox.push_back(std::move(message));
      _lastPong = message["t"].integer();
      _roundTrip = Time::unscaledNow() - _pingedAt;
    });
  }
}

void RoomService::KeepAlive() {
  constexpr float pingSeconds = 3, longestFrame = .5f;
  using enum DisconnectCause;
  if (_link->isClosed()) return End(_isWelcome ? Lost : _link->wasRefused() ? Refused : Unreachable);
  // The time that this device takes to load a scene is not the server's silence.
  _silence += std::min(Time::unscaledDelta(), longestFrame);
  if (_silence > patience) return End(Timeout);
  if (Time::unscaledNow() - _pingedAt > pingSeconds) Ping();
}

void RoomService::Ping() {
  _pingedAt = Time::unscaledNow();
  Send("ping", JSONNode().Set("t", ++_lastPing));
}

void RoomService::CatchUp() {
  if (!_link) return;
  Ping();
  const auto limit = std::chrono::steady_clock::now() + std::chrono::minutes(2);
  for (TakeIn(); _lastPong != _lastPing && !_link->isClosed(); TakeIn()) {
    if (std::chrono::steady_clock::now() > limit) return End(DisconnectCause::Timeout);
    std::this_thread::sleep_for(std::chrono::microseconds(50));
  }
}

template <auto event>
void RoomService::OnFailed(const JSONNode& message) {
  Report(event, message["code"].integer(), message["msg"].text());
}

template <auto event>
void RoomService::PassOn(const JSONNode& message) {
  Report(event, message["data"]);
}

void RoomService::Dispatch(const JSONNode& message) {
  using Connection = ConnectionCallbacksListener;
  using Matchmaking = MatchmakingCallbacksListener;
  using Handlers = std::map<std::string, void (RoomService::*)(const JSONNode&)>;
  static const Handlers anywhere{
      {"welcome", &RoomService::OnWelcome},
      {"bye", &RoomService::OnBye},
      {"lobby", &RoomService::OnLobby},
      {"rooms", &RoomService::OnRooms},
      {"createFailed", &RoomService::OnFailed<&Matchmaking::onCreateRoomFailed>},
      {"joinFailed", &RoomService::OnFailed<&Matchmaking::onJoinRoomFailed>},
      {"joinRandomFailed", &RoomService::OnFailed<&Matchmaking::onJoinRandomFailed>},
      {"joined", &RoomService::OnJoined},
      {"authentication", &RoomService::PassOn<&Connection::onCustomAuthenticationResponse>},
      {"regions", &RoomService::PassOn<&Connection::onRegionListReceived>},
      {"lobbyStatistics", &RoomService::PassOn<&LobbyCallbacksListener::onLobbyStatisticsUpdate>},
      {"friends", &RoomService::PassOn<&Matchmaking::onFriendListUpdate>},
      {"webRpc", &RoomService::PassOn<&WebRpcCallbacksListener::onWebRpcResponse>}};
  static const Handlers withinRoom{{"left", &RoomService::OnLeft},
                                   {"enter", &RoomService::OnEnter},
                                   {"exit", &RoomService::OnExit},
                                   {"roomProps", &RoomService::OnRoomProperties},
                                   {"playerProps", &RoomService::OnPlayerProperties},
                                   {"event", &RoomService::OnEvent},
                                   {"scene", &RoomService::OnScene}};
  const std::string kind = message["ev"].text();
  if (anywhere.contains(kind)) return (this->*anywhere.at(kind))(message);
  if (!_room) throw InvalidDataError("This device is in no room");
  if (withinRoom.contains(kind)) return (this->*withinRoom.at(kind))(message);
  NetworkView::Receive(message);
}

void RoomService::OnWelcome(const JSONNode& message) {
  _isWelcome = true;
  _region = message["region"].text();
  Report(&ConnectionCallbacksListener::onConnected);
  Report(&ConnectionCallbacksListener::onConnectedToMaster);
}

void RoomService::OnBye(const JSONNode& message) {
  Log::Warning("The room service closes the connection: " + message["cause"].text());
  Report(&ErrorInfoCallbacksListener::onErrorInfo, message["cause"].text());
}

void RoomService::OnLobby(const JSONNode& message) {
  _lobby = message["name"].text();
  Report(&LobbyCallbacksListener::onJoinedLobby);
}

void RoomService::OnRooms(const JSONNode& message) {
  std::vector<RoomInfo> rooms;
  for (const JSONNode& room : message["list"].elements())
    rooms.push_back({room["name"].text(), room["players"].integer(), room["max"].integer(), room["props"]});
  Report(&LobbyCallbacksListener::onRoomListUpdate, rooms);
}

void RoomService::AddPlayer(const JSONNode& description) {
  const int number = description["number"].integer();
  if (number < 1) throw InvalidDataError("Players count from 1");
  _room->players[number] =
      number == _localPlayer->number
          ? _localPlayer
          : std::make_shared<Player>(number, description["nick"].text(), description["props"]);
}

void RoomService::OnJoined(const JSONNode& message) {
  _room = std::make_shared<Room>(message["name"].text(), message["max"].integer(),
                                 message["master"].integer(), message["props"]);
  _isLeaving = false;
  _localPlayer->number = message["me"].integer();
  for (const JSONNode& player : message["players"].elements()) AddPlayer(player);
  _historyLeft = message["history"].integer();

  const std::string scene = message["scene"].text();
  if (!scene.empty() && !App::Current().scenes.Find(scene))
    IgnoreIfWrong([&] { OnScene(JSONNode().Set("name", scene)); });
  if (!std::exchange(_lobby, {}).empty()) Report(&LobbyCallbacksListener::onLeftLobby);
  if (message["created"].boolean()) Report(&MatchmakingCallbacksListener::onCreatedRoom);
  Report(&MatchmakingCallbacksListener::onJoinedRoom);
}

void RoomService::OnLeft(const JSONNode&) {
  _room.reset();
  Report(&MatchmakingCallbacksListener::onLeftRoom);
  Report(&ConnectionCallbacksListener::onConnectedToMaster);
}

void RoomService::OnEnter(const JSONNode& message) {
  AddPlayer(message["player"]);
  const auto player = _room->players[message["player"]["number"].integer()];
  Report(&InRoomCallbacksListener::onPlayerEnteredRoom, *player);
}

void RoomService::OnExit(const JSONNode& message) {
  const std::shared_ptr<Room> room = _room;
  const auto gone = room->players.extract(message["player"].integer());
  const auto master = room->players.find(message["master"].integer());
  if (!gone || master == room->players.end()) throw InvalidDataError("There is no such player");
  const bool isSwitched = std::exchange(room->master, master->first) != master->first;
  NetworkView::DestroyAllOf(gone.key());
  Report(&InRoomCallbacksListener::onPlayerLeftRoom, *gone.mapped());
  if (isSwitched) Report(&InRoomCallbacksListener::onMasterClientSwitched, *master->second);
}

void RoomService::OnRoomProperties(const JSONNode& message) {
  Merge(_room->properties, message["props"]);
  Report(&InRoomCallbacksListener::onRoomPropertiesUpdate, message["props"]);
}

void RoomService::OnPlayerProperties(const JSONNode& message) {
  const int number = message["player"].integer();
  if (!_room->players.contains(number)) throw InvalidDataError("There is no such player");
  const std::shared_ptr<Player> player = _room->players[number];
  player->nickName = message["nick"].text();
  Merge(player->properties, message["props"]);
  Report(&InRoomCallbacksListener::onPlayerPropertiesUpdate, *player, message["props"]);
}

void RoomService::OnEvent(const JSONNode& message) {
  Report(&EventCallbacksListener::onEvent, message["code"].integer(), message["data"]);
}

void RoomService::OnScene(const JSONNode& message) {
  // A device that is leaving would find itself in the game without a room.
  if (!automaticallySyncScene || _isLeaving) return;
  if (!std::ranges::count(acceptedScenes, message["name"].text()))
    throw InvalidDataError("That scene is not for rooms");
  LoadHere(message["name"].text());
}

}  // namespace Tandrel::Multiplayer
