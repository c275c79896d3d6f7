#pragma once

#include <memory>
#include <string>

#include "backend/server/port/Site.h"

namespace TandrelBackend::Server {

/// Listens on a network port for as long as it exists: HTTP requests go to a `Site`, and WebSockets at
/// "/rooms?team=ID" to a `SocketService`. One thread reads and writes all connections and waits for none of
/// them.
class Port {
 public:
  static constexpr char loopback[] = "127.0.0.1";

  struct Options {
    std::string address = loopback;  ///< Any other address needs a certificate.
    int number = 0;                  ///< 0 takes any free port.
    std::string certificate, key;    ///< PEM files; with them the port speaks TLS.
    std::string proxy = loopback;    ///< The address of a web server in front.
    bool admitsGuests = false;       ///< Whether a WebSocket may be opened without a token.
    /// Seconds after which a WebSocket that answers no ping is dropped. A request may stall three times as
    /// long.
    int patience = 10;
    int tokenCheckSeconds = 30;  ///< How often the token of an open WebSocket is checked again.
  };

  /// Fails when the port is taken or the certificate is of no use. Without a service there are no WebSockets.
  Port(const Options& options, Site& site, SocketService* service);
  ~Port();

  int number() const;
  /// "http://127.0.0.1:NUMBER"
  std::string address() const;

 private:
  class Loop;

  std::unique_ptr<Loop> _loop;
};

}  // namespace TandrelBackend::Server
