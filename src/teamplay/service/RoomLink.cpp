#include "teamplay/service/RoomLink.h"

#include "backend/lms/LMSManager.h"
#include "backend/rooms/RoomCore.h"
#include "backend/server/BackEndAddress.h"
#include "engine/data/Format.h"
#include "engine/device/Settings.h"
#include "engine/socket/WebSocket.h"

namespace Tandrel::Multiplayer {

namespace {

class OnlineLink : public RoomLink {
 public:
  explicit OnlineLink(WebSocket::Options options) : _socket(std::move(options)) {}

  void Send(const std::string& message) override { _socket.Send(message); }
  std::vector<std::string> Receive() override { return _socket.Receive(); }
  bool isClosed() const override { return _socket.isClosed(); }
  bool wasRefused() const override { return _socket.wasRefused(); }

 private:
  WebSocket _socket;
};

class OfflineLink : public RoomLink {
 public:
  OfflineLink() {
    _rooms.send = [this](auto, std::string_view message) { _answers.emplace_back(message); };
    _rooms.close = [this](auto) { _isClosed = true; };
    _rooms.OnOpened(connection, std::nullopt);
  }

  void Send(const std::string& message) override { _rooms.OnMessage(connection, message); }
  std::vector<std::string> Receive() override { return std::exchange(_answers, {}); }
  bool isClosed() const override { return _isClosed; }

 private:
  static constexpr int connection = 1;

  Server::RoomCore _rooms;
  std::vector<std::string> _answers;
  bool _isClosed = false;
};

}  // namespace

std::unique_ptr<RoomLink> RoomLink::Online() {
  const std::string server = backEndAddress->value();
  const auto* team = LMSManager::currentTeam();
  auto link = std::make_unique<OnlineLink>(
      WebSocket::Options{.address = Format("{0}/rooms?team={1}", server, team ? team->id : 0),
                         .authorization = team ? "Token " + LMSManager::authToken() : "",
                         .certificates = Settings::Get("backend-certificates")});
  link->address = server;
  return link;
}

std::unique_ptr<RoomLink> RoomLink::Offline() { return std::make_unique<OfflineLink>(); }

}  // namespace Tandrel::Multiplayer
