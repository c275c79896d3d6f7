#pragma once

#include <deque>

#include "backend/server/port/Peer.h"

namespace TandrelBackend::Server {

/// A peer that has opened a WebSocket. Its service hears of it once the site has let it in.
class Socket : public Peer {
 public:
  Socket(lws* connection, PeerContext& context, SocketService& service, SocketService::Connection id)
      : Peer(connection, context), id(id), _service(service) {}

  void OnOpened() override;
  void OnReceived(std::string_view bytes) override;
  bool OnWritable() override;
  void OnClosed() override;

  void Send(std::string_view text);
  /// Closes with one of the protocol's codes, once all that is queued has been sent.
  void Close(int code);
  /// Closes the socket once its token is withdrawn or its user has left the team.
  void CheckTokenAgain();

  const SocketService::Connection id;

 private:
  void OnFailed() override;
  void LetIn(std::optional<SocketService::Identity> identity);
  void ScheduleTokenCheck();
  /// Runs a step of the service, and closes the socket if it throws.
  void Tell(const std::function<void()>& step);

  SocketService& _service;
  int _team = 0;
  bool _isIn = false;
  int _closingCode = 0;
  std::string _message;
  std::deque<std::string> _early;  // messages that came while the token was checked
  std::deque<std::string> _queue;  // each message with the LWS_PRE bytes before it that the library needs
  size_t _queuedBytes = 0;
};

}  // namespace TandrelBackend::Server
