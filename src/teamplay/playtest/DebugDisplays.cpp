#include "teamplay/playtest/DebugDisplays.h"

#include "engine/core/App.h"
#include "engine/data/Format.h"
#include "engine/input/Keyboard.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Theme.h"

namespace Tandrel::Multiplayer {

namespace {

struct PlayTesting {
  PlayTesting() {
    connection.onDisconnected += [this] { isOn = false; };
    connection.AddCallbackTarget();
  }

  bool isOn = false;
  ConnectionCallbacksListener connection;
};

const char* TrueOrFalse(bool value) { return value ? "True" : "False"; }

std::vector<std::string> DescribeConnection() {
  const RoomService& service = roomService();
  const char* server = !service.isConnected() ? "None" : service.inRoom() ? "GameServer" : "MasterServer";
  return {Format("Server Type: {0}", server),
          Format("Region: {0}[{1}]: {2}ms", service.region(), service.serverAddress(),
                 service.roundTripMilliseconds()),
          "App Version: " + service.settings().gameVersion,
          "Network Name: " + service.localPlayer()->nickName};
}

}  // namespace

void BeginPlayTesting() { RunState<PlayTesting>().isOn = true; }
bool IsPlayTesting() { return RunState<PlayTesting>().isOn; }

DebugOverlay::DebugOverlay(float top) {
  const Color shade = Theme::ink.Alpha(.7f);
  const auto box =
      Add<Screen>()
          ->At(TopLeft, {0, -Theme::touch - Theme::tightGap - top})
          .Add<Column>(Surface{.top = shade, .bottom = shade, .radius = 10, .padding = {14, 10}});
  _label = box->Add<Label>("", TextStyle{.size = 22, .color = white}, Align::Start);
  for (const Ref<Visual>& part : box->GetAllBelow<Visual>()) part->takesTouch = false;
}

void DebugOverlay::OnLateFrame() { _label->text(Join(Describe(), "\n")); }

DebugOverlay::Lines DebugDisplayController::Describe() const {
  Lines lines = DescribeConnection();
  if (const auto& room = roomService().currentRoom())
    lines.insert(lines.end(), {"Room: " + room->name, Format("Room Player Count: {0}", room->playerCount())});
  for (const Ref<IGameFlow>& flow : minigameBehaviour().GetManyModel<IGameFlow>()) {
    const IGameFlow& kind = *flow;
    lines.push_back(ShortTypeName(typeid(kind)) +
                    " | Flow: " + (flow->current() ? flow->current()->id() : "NONE"));
  }
  return lines;
}

DebugOverlay::Lines TPZDebugDisplayController::Describe() const {
  const RoomService& service = roomService();
  Lines lines = DescribeConnection();
  lines.insert(lines.end(), {"", Format("In Lobby: {0}", TrueOrFalse(service.inLobby()))});
  if (service.inLobby()) lines.push_back("Lobby Name: " + service.currentLobby());
  lines.push_back(Format("In Room: {0}", TrueOrFalse(service.inRoom())));
  if (const auto& room = service.currentRoom()) {
    lines.insert(lines.end(),
                 {Format("Room Team Id: {0}", RoomNetworkProperty<int>("C1").value()),
                  "Room Name: " + room->name, Format("Room Player Count: {0}", room->playerCount()),
                  Format("Room Max Player Count: {0}", room->maxPlayers)});
  }
  return lines;
}

void SearchDebugController::OnFrame() {
  if (!Keyboard::Current().wentDown(Key('a'))) return;
  _gameContentRepository->CreateRoundElements(5);
  Log::Info("create round elements");
}

DebugOverlay::Lines SearchDebugController::Describe() const {
  Lines lines;
  for (const RoundElements& round : _gameContentRepository->gameElementSet()) {
    for (const Target& target : round.targets)
      lines.push_back(Format("Target: {0}", ToText(target.target->phonemeKey)));
  }
  return lines;
}

}  // namespace Tandrel::Multiplayer
