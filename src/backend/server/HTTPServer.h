#pragma once

#include "backend/server/Accounts.h"
#include "backend/server/port/Port.h"

namespace TandrelBackend::Server {

/// The back end, listening on threads of its own for as long as it exists.
class HTTPServer : Site {
 public:
  struct Options {
    std::string folder;
    Port::Options port;
    std::optional<CipherKey> cipherKey;  ///< Without one the state lies there as JSON.
    int passwordIterations = 600'000;
    SocketService* rooms = nullptr;  ///< Must outlive the server.
  };

  /// Fails when the folder or the port is taken.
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
  Port _port;  // the last, so that requests come only while all else stands
};

}  // namespace TandrelBackend::Server
