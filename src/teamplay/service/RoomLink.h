#pragma once

#include <memory>
#include <string>
#include <vector>

namespace Tandrel::Multiplayer {

/// The way that messages take to the rooms and back.
class RoomLink {
 public:
  /// To the back end, as whoever is signed in.
  static std::unique_ptr<RoomLink> Online();
  /// To rooms of its own, which no other device reaches.
  static std::unique_ptr<RoomLink> Offline();

  virtual ~RoomLink() = default;

  virtual void Send(const std::string& message) = 0;
  virtual std::vector<std::string> Receive() = 0;
  virtual bool isClosed() const = 0;
  virtual bool wasRefused() const { return false; }

  std::string address;
};

}  // namespace Tandrel::Multiplayer
