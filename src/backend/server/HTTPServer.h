#pragma once

#include "backend/rooms/RoomCore.h"
#include "backend/server/Accounts.h"
#include "backend/server/port/Port.h"

namespace TandrelBackend::Server {

/// The back end, listening on threads of its own for as long as it exists.
class HTTPServer : Site {
 public:
  /// Feedback needs no token, and must not fill the disk that the saves go to.
  static constexpr size_t longestFeedbackFile = 64 << 20;

  static constexpr char cantSave[] = "Progress can't be saved. Is the disk full?";

  struct Options {
    Store::Options store;
    Port::Options port;
    std::string contentFolder;  ///< Where the app's pictures lie, with a slash at the end.
    int passwordIterations = Accounts::usualPasswordIterations;
    SocketService* rooms = nullptr;  ///< In place of its own `RoomCore`; must outlive the server.
  };

  /// Fails when the folder or the port is taken, or the database is of no use.
  explicit HTTPServer(Options options);

  Accounts accounts;

  int port() const { return _port.number(); }
  /// "http://127.0.0.1:PORT"
  std::string address() const { return _port.address(); }

 private:
  Response Respond(const Request& request) override;
  bool IsSignedIn(const Request& request) override;
  std::optional<SocketService::Identity> Identify(const Request& request, int team) override;
  bool IsSlow(const Request& request) const override;
  Response KeepFeedback(const std::string& body);

  const Options _options;
  std::mutex _feedbackMutex;
  RoomCore _rooms;
  Port _port;  // declared last, so that requests come only while all other members exist
};

}  // namespace TandrelBackend::Server
