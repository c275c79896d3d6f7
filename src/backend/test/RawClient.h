#pragma once

#include <optional>
#include <string>
#include <utility>

#include "foundation/Names.h"

namespace TandrelBackend {

/// A connection to a port of this machine that sends whatever a test wants, sound or not. Every step waits
/// until it is done, and one that hangs for minutes fails with an InvalidOperationError.
class RawClient {
 public:
  explicit RawClient(int port);
  RawClient(RawClient&& other) : _socket(std::exchange(other._socket, -1)) {}
  ~RawClient();

  void Write(std::string_view bytes);
  /// Answers fewer bytes when the server closes first.
  std::string Read(size_t count);
  /// All that comes until the server closes.
  std::string ReadAll() { return Read(std::string::npos); }

  /// Makes a WebSocket of the connection. An empty authorization is left out.
  void Upgrade(const std::string& path, const std::string& authorization);
  void Send(std::string_view text);
  /// The next message; missing once the server closes. Pings are answered on the way.
  std::optional<std::string> Receive();

 private:
  void SendFrame(int kind, std::string_view bytes);

  int _socket;
};

}  // namespace TandrelBackend
