#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace TandrelBackend::Server {

/// Serves the WebSocket connections of a port. All of it runs on the port's one thread, so a service needs no
/// lock and must never wait. A step that throws closes the connection that it was for.
class SocketService {
 public:
  /// A connection's number, counted from 1 and never used twice.
  using Connection = int64_t;
  /// The user whose token opened a connection, and the team of that user which it asked for.
  struct Identity {
    int user = 0, team = 0;
  };

  /// A longer message closes the connection that sends it.
  static constexpr size_t longestMessage = 256 << 10;
  /// A peer that leaves more bytes than these unread is dropped.
  static constexpr size_t longestQueue = 2 << 20;

  virtual ~SocketService() = default;

  /// Without an identity the peer is a guest.
  virtual void OnOpened(Connection connection, std::optional<Identity> identity) = 0;
  virtual void OnMessage(Connection connection, std::string_view text) = 0;
  /// Comes once for each connection that was opened, unless the port ends first, and never from inside `send`
  /// or `close`.
  virtual void OnClosed(Connection connection) = 0;

  // The port sets these two before it opens a connection. Both ignore a connection that has gone.
  std::function<void(Connection, std::string_view text)> send;
  /// Closes a connection. What has been sent to it still arrives, but no more messages come from it.
  std::function<void(Connection)> close;
};

}  // namespace TandrelBackend::Server
