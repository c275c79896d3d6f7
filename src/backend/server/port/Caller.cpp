/*
 * Takes one HTTP request from its head to the end of its response, in stages. A body of up to 16
 * KiB is read straight away, while a longer one waits until a worker has checked the token. The
 * complete request goes to a worker, and the response is written in pieces before the connection
 * closes. Long bodies and responses count against their sender, whose older callers are dropped
 * when the sum grows too large.
 */
#include "backend/server/port/Caller.h"

#include <libwebsockets.h>

#include <algorithm>

#include "engine/data/Format.h"

namespace TandrelBackend::Server {

static Response TooMuchAtOnce() { return Response::Refusal(429, "That is too much at once."); }

void Caller::OnOpened() {
  const std::string told = Header(WSI_TOKEN_HTTP_CONTENT_LENGTH);
  const bool needsLength =
      _request.method == "POST" || _request.method == "PATCH" || _request.method == "PUT";
  // A GET without the header has a body of 0 bytes, but POST, PATCH and PUT must tell the length.
  const std::optional<size_t> length = told.empty() && !needsLength ? 0 : ParseNumber<size_t>(told);
  const bool isPacked =
      !Header(WSI_TOKEN_HTTP_TRANSFER_ENCODING).empty() || !Header(WSI_TOKEN_HTTP_CONTENT_ENCODING).empty();
  if (!length || isPacked) return Respond(Response::Refusal(411, "The body's length must be told."));

  _unread = *length;
  if (_unread > longestBody) return Respond(Response::Refusal(413, "The body is too long."));
  if (_unread > longestBodyWithoutToken) return CheckToken();
  ServeOnceComplete();
}

void Caller::CheckToken() {
  if (_request.authorization.empty()) return Respond(Response::Refusal(413, "The body is too long."));
  _stage = Stage::CheckingToken;
  Await(_context.workers, [this](Site& site, const Request& request) {
    return [this, isSignedIn = site.IsSignedIn(request)] {
      if (!isSignedIn) return Respond(Response::Refusal(401, "Invalid token."));
      _isLong = true;
      _request.body.reserve(_request.body.size() + _unread);
      _stage = Stage::Reading;
      ServeOnceComplete();
    };
  });
}

void Caller::OnReceived(std::string_view bytes) {
  bytes = bytes.substr(0, _unread);
  _unread -= bytes.size();
  if (_stage == Stage::Responding) {
    if (!_unread) lws_callback_on_writable(_connection);
    return;
  }
  _request.body += bytes;
  if (_isLong && !Hold(_request.body.size())) return Respond(TooMuchAtOnce());
  // Bytes that come while the token is being checked are only kept; the step in CheckToken calls
  // ServeOnceComplete itself.
  if (_stage == Stage::Reading) ServeOnceComplete();
}

void Caller::ServeOnceComplete() {
  if (_unread) return AllowStall();
  _stage = Stage::Working;
  CloseAfter(0);
  Await(_context.site.IsSlow(_request) ? _context.slowWorkers : _context.workers,
        [this](Site& site, const Request& request) {
          return [this, response = site.Respond(request)] {
            const bool isShort = response.body.size() <= longestBodyWithoutToken;
            Respond(Hold(isShort ? 0 : response.body.size()) ? response : TooMuchAtOnce());
          };
        });
  // Await has copied the request for the worker. Swapping gives the memory back, which clear()
  // need not do.
  std::string().swap(_request.body);
}

void Caller::OnFailed() { Respond(Response::Refusal(500, "The server could not do that.")); }

void Caller::Respond(const Response& response) {
  _stage = Stage::Responding;
  std::string().swap(_request.body);
  // lws_write may use the LWS_PRE bytes ahead of the text, so writing begins after them.
  _response = std::string(LWS_PRE, '\0') +
              Format("HTTP/1.1 {0} \r\nContent-Type: {1}\r\nContent-Length: {2}\r\nConnection: close\r\n\r\n",
                     response.status, response.type, response.body.size());
  if (_request.method != "HEAD") _response += response.body;
  _written = LWS_PRE;
  // The answer of this direct call doesn't reach the library, so a failed write closes the
  // connection through the time limit.
  if (!OnWritable()) CloseAfter(LWS_TO_KILL_ASYNC);
}

bool Caller::OnWritable() {
  if (_stage != Stage::Responding) return true;
  // The rest of a refused body is read and dropped, since closing earlier may lose the response on its way.
  if (_written == _response.size()) return _unread > 0;
  const size_t count = std::min<size_t>(_response.size() - _written, 64 << 10);
  if (lws_write(_connection, reinterpret_cast<uint8_t*>(&_response[_written]), count, LWS_WRITE_HTTP) < 0)
    return false;
  _written += count;
  AllowStall();
  lws_callback_on_writable(_connection);
  return true;
}

void Caller::AllowStall() { CloseAfter(3 * _context.options.patience); }

void Caller::Count(size_t bytes) {
  PeerContext::Holders& ofSender = _context.holders[_request.sender];
  if (!_held && bytes) ofSender.callers.push_back(this);
  if (_held && !bytes) ofSender.callers.remove(this);
  // Unsigned arithmetic wraps, so a smaller count subtracts: going from 100 to 40 adds -60 modulo
  // the range of size_t.
  ofSender.bytes += bytes - _held;
  _held = bytes;
  if (ofSender.callers.empty()) _context.holders.erase(_request.sender);
}

bool Caller::Hold(size_t bytes) {
  Count(bytes);
  if (!bytes) return true;
  const PeerContext::Holders& ofSender = _context.holders.at(_request.sender);
  // Each GiveWay takes its caller off the list, so the search starts anew. This caller stays
  // listed meanwhile, which keeps the sender's entry, and the reference to it, alive.
  while (ofSender.bytes > mostHeldForOneSender) {
    // What a worker has can't be taken back.
    const auto oldest =
        std::ranges::find_if(ofSender.callers, [](Caller* each) { return each->_stage != Stage::Working; });
    if (oldest == ofSender.callers.end() || *oldest == this) return Count(0), false;
    (*oldest)->GiveWay();
  }
  return true;
}

void Caller::GiveWay() {
  // An upload closes as soon as it is writable. The time limit alone, which the library moves as it reads on,
  // is for a client that doesn't read its response.
  _unread = 0;
  lws_callback_on_writable(_connection);
  _stage = Stage::Responding;
  std::string().swap(_request.body);
  std::string().swap(_response);
  // With nothing unread and 0 of 0 bytes written, the next OnWritable answers false, which closes
  // the connection.
  _written = 0;
  Count(0);
  CloseAfter(LWS_TO_KILL_ASYNC);
}

}  // namespace TandrelBackend::Server
