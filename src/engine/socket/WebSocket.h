#pragma once

#include <memory>
#include <string>
#include <vector>

namespace Engine {

/// A lasting connection to a server, for texts in both directions. It works only inside `Receive`, and never
/// waits there.
class WebSocket {
 public:
  struct Options {
    std::string address;        ///< http or https
    std::string authorization;  ///< For the header of that name; may be empty.
    std::string certificates;   ///< A PEM file with authorities to trust beside the system's; may be empty.
  };
  /// A longer message closes the connection.
  static constexpr size_t longestMessage = 1 << 20;

  explicit WebSocket(Options options);
  ~WebSocket();

  /// Queues a message, also before the connection is open.
  void Send(std::string_view text);
  /// Sends what is queued, and answers what has arrived.
  std::vector<std::string> Receive();
  /// Whether the connection has failed or ended.
  bool isClosed() const;
  /// Whether the server has closed it for breaking its rules, as by a wrong authorization.
  bool wasRefused() const;

 private:
  class Connection;

  std::unique_ptr<Connection> _connection;
};

}  // namespace Engine
