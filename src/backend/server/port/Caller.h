#pragma once

#include "backend/server/port/Peer.h"

namespace TandrelBackend::Server {

/// A peer that makes one request and gets one response.
class Caller : public Peer {
 public:
  static constexpr size_t longestBodyWithoutToken = 16 << 10;
  /// A child's history grows by a megabyte in some 4,000 games.
  static constexpr size_t longestBody = 8 << 20;
  /// Anybody can register, so a token alone must not let a sender fill the memory by many connections. Beyond
  /// this, the connection that has been at it for longest is dropped: a school is one sender, and somebody
  /// who stalls there must not keep the others out.
  static constexpr size_t mostHeldForOneSender = 64 << 20;

  using Peer::Peer;
  ~Caller() override { Count(0); }

  void OnOpened() override;
  void OnReceived(std::string_view bytes) override;
  bool OnWritable() override;

 private:
  enum class Stage { CheckingToken, Reading, Working, Responding };

  void OnFailed() override;
  void CheckToken();
  void ServeOnceComplete();
  void Respond(const Response& response);
  void AllowStall();
  /// Counts what the caller holds in memory against its sender, in place of what was counted before.
  void Count(size_t bytes);
  /// Counts the bytes, and drops other callers of the sender while they are too many together. False when
  /// none of them can give way; the caller then counts for nothing.
  bool Hold(size_t bytes);
  void GiveWay();

  Stage _stage = Stage::Reading;
  size_t _unread = 0;  // of the body
  bool _isLong = false;
  std::string _response;
  size_t _written = 0;
  size_t _held = 0;
};

}  // namespace TandrelBackend::Server
