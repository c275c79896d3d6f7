#include "backend/server/port/Socket.h"

#include <libwebsockets.h>

#include <utility>

#include "engine/core/Log.h"
#include "engine/data/Text.h"

namespace TandrelBackend::Server {

void Socket::OnOpened() {
  if (_request.authorization.empty()) {
    if (!_context.options.admitsGuests) return Close(LWS_CLOSE_STATUS_POLICY_VIOLATION);
    return LetIn(std::nullopt);
  }
  char query[32];
  const char* asked = lws_get_urlarg_by_name(_connection, "team=", query, sizeof query);
  _team = ParseNumber<int>(asked ? asked : "").value_or(0);
  Await(_context.workers, [this, team = _team](Site& site, const Request& request) {
    return [this, identity = site.Identify(request, team)] {
      if (!identity) return Close(LWS_CLOSE_STATUS_POLICY_VIOLATION);
      ScheduleTokenCheck();
      LetIn(identity);
    };
  });
}

void Socket::ScheduleTokenCheck() {
  lws_set_timer_usecs(_connection, _context.options.tokenCheckSeconds * LWS_US_PER_SEC);
}

/// Unlike `Await`, this goes on reading and ignores a failure: a database that is down must not end a game.
void Socket::CheckTokenAgain() {
  _context.workers.Add(_request.sender, [this, peer = weak_from_this(), &context = _context,
                                         request = _request, team = _team] {
    bool mayStay = true;
    Guard("A WebSocket's token", [&] { mayStay = context.site.Identify(request, team).has_value(); });
    context.post([this, peer, mayStay] {
      if (peer.expired()) return;
      if (!mayStay) return Close(LWS_CLOSE_STATUS_POLICY_VIOLATION);
      ScheduleTokenCheck();
    });
  });
}

void Socket::OnFailed() { Close(LWS_CLOSE_STATUS_UNEXPECTED_CONDITION); }

void Socket::LetIn(std::optional<SocketService::Identity> identity) {
  if (_closingCode) return;
  _isIn = true;
  Tell([&] { _service.OnOpened(id, identity); });
  for (const std::string& message : std::exchange(_early, {})) Tell([&] { _service.OnMessage(id, message); });
}

void Socket::Tell(const std::function<void()>& step) {
  try {
    if (!_closingCode) step();
  } catch (...) {
    Log::CaughtIn("A WebSocket's service");
    OnFailed();
  }
}

void Socket::OnReceived(std::string_view bytes) {
  if (_closingCode) return;
  if (lws_frame_is_binary(_connection)) return Close(LWS_CLOSE_STATUS_UNACCEPTABLE_OPCODE);
  if (_message.size() + bytes.size() > SocketService::longestMessage)
    return Close(LWS_CLOSE_STATUS_MESSAGE_TOO_LARGE);
  _message += bytes;
  if (!lws_is_final_fragment(_connection)) return;
  const std::string message = std::exchange(_message, {});
  if (!_isIn) return _early.push_back(message);
  Tell([&] { _service.OnMessage(id, message); });
}

void Socket::Send(std::string_view text) {
  if (_closingCode) return;
  if (_queuedBytes > SocketService::longestQueue) {
    _closingCode = LWS_CLOSE_STATUS_POLICY_VIOLATION;
    return lws_set_timeout(_connection, PENDING_TIMEOUT_USER_OK, LWS_TO_KILL_ASYNC);
  }
  _queuedBytes += _queue.emplace_back(LWS_PRE, '\0').append(text).size();
  lws_callback_on_writable(_connection);
}

void Socket::Close(int code) {
  if (_closingCode) return;
  _closingCode = code;
  CloseAfter(_context.options.patience);
  lws_callback_on_writable(_connection);
}

bool Socket::OnWritable() {
  if (_queue.empty() && _closingCode) {
    lws_close_reason(_connection, lws_close_status(_closingCode), nullptr, 0);
    return false;
  }
  while (!_queue.empty()) {
    std::string& next = _queue.front();
    const size_t length = next.size() - LWS_PRE;
    if (lws_write(_connection, reinterpret_cast<uint8_t*>(&next[LWS_PRE]), length, LWS_WRITE_TEXT) < 0)
      return false;
    _queuedBytes -= next.size();
    _queue.pop_front();
    if (!_queue.empty() && lws_send_pipe_choked(_connection)) break;
  }
  if (!_queue.empty() || _closingCode) lws_callback_on_writable(_connection);
  return true;
}

void Socket::OnClosed() {
  if (_isIn) Guard("A WebSocket's service", [&] { _service.OnClosed(id); });
}

}  // namespace TandrelBackend::Server
