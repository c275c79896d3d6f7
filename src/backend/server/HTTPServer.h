#pragma once

#include <memory>

#include "backend/server/Accounts.h"

namespace TandrelBackend::Server {

/// The back end, listening on this machine alone and on threads of its own for as long as it exists.
class HTTPServer {
 public:
  struct Options {
    std::string folder;
    int port = 0;                        ///< 0 takes any free one.
    std::optional<CipherKey> cipherKey;  ///< Without one the state lies there as JSON.
    int passwordIterations = 600'000;
  };

  /// Fails when the folder or the port is taken.
  explicit HTTPServer(Options options);
  ~HTTPServer();

  Accounts accounts;

  int port() const { return _port; }
  /// "http://127.0.0.1:PORT"
  std::string address() const;

 private:
  struct Listener;

  int _port;
  std::unique_ptr<Listener> _listener;
};

}  // namespace TandrelBackend::Server
