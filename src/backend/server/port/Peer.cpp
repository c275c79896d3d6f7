/*
 * Copies what is needed from a request's head while the library still has it, and passes work
 * between the port's thread and the workers. Await stops reading, gives a worker a copy of the
 * request, and posts the resulting step back, where it runs only if the peer still exists.
 */
#include "backend/server/port/Peer.h"

#include <libwebsockets.h>

#include "engine/core/Log.h"
#include "engine/data/Text.h"

namespace TandrelBackend::Server {

Peer::Peer(lws* connection, PeerContext& context) : _connection(connection), _context(context) {
  constexpr std::pair<lws_token_indexes, const char*> methods[] = {
      {WSI_TOKEN_GET_URI, "GET"},        {WSI_TOKEN_POST_URI, "POST"},     {WSI_TOKEN_PATCH_URI, "PATCH"},
      {WSI_TOKEN_PUT_URI, "PUT"},        {WSI_TOKEN_DELETE_URI, "DELETE"}, {WSI_TOKEN_HEAD_URI, "HEAD"},
      {WSI_TOKEN_OPTIONS_URI, "OPTIONS"}};
  for (const auto& [token, method] : methods) {
    // The library keeps the path under a different token for each method, so the one that isn't
    // empty tells the method.
    if (std::string path = Header(token); !path.empty()) _request = {method, std::move(path)};
  }
  _request.authorization = Header(WSI_TOKEN_HTTP_AUTHORIZATION);
  _request.site = (IsSecure() ? "https://" : "http://") + Header(WSI_TOKEN_HOST);
  _request.sender = Sender();
  _request.ifMatch = Replace(Header(WSI_TOKEN_HTTP_IF_MATCH), "\"", "");
}

std::string Peer::Header(int token) const {
  // One byte more for the terminator that the library writes. Going through c_str() drops it
  // again, and a missing header becomes empty text.
  std::string value(size_t(lws_hdr_total_length(_connection, lws_token_indexes(token))) + 1, '\0');
  lws_hdr_copy(_connection, value.data(), int(value.size()), lws_token_indexes(token));
  return value.c_str();
}

/// X-Forwarded-For is believed only from the proxy, and only its last address, which the proxy has added
/// itself.
std::string Peer::Sender() const {
  char address[64]{};
  lws_get_peer_simple(_connection, address, sizeof address);
  const std::string forwarded = Header(WSI_TOKEN_X_FORWARDED_FOR);
  if (forwarded.empty() || address != _context.options.proxy) return address;
  // From "a, b" this takes "b". Without a comma, npos + 1 is 0 and the whole text counts.
  return std::string(Trim(forwarded.substr(forwarded.rfind(',') + 1)));
}

bool Peer::IsSecure() const {
  constexpr std::string_view name = "x-forwarded-proto:";
  char scheme[8]{};
  lws_hdr_custom_copy(_connection, scheme, sizeof scheme, name.data(), name.size());
  return lws_is_ssl(_connection) || Trim(scheme) == "https";
}

void Peer::SetReading(bool isReading) { lws_rx_flow_control(_connection, isReading); }

void Peer::CloseAfter(int seconds) {
  lws_set_timeout(_connection, seconds ? PENDING_TIMEOUT_USER_OK : NO_PENDING_TIMEOUT, seconds);
}

void Peer::Await(Workers& workers, std::function<std::function<void()>(Site&, const Request&)> job) {
  SetReading(false);
  // weak_from_this needs a shared owner, so Await can't be called from a constructor.
  workers.Add(_request.sender, [job, peer = weak_from_this(), &context = _context, request = _request] {
    std::function<void()> step;
    if (!peer.expired()) Guard("A request", [&] { step = job(context.site, request); });
    context.post([peer, step = std::move(step)] {
      const std::shared_ptr<Peer> present = peer.lock();
      if (!present) return;
      present->SetReading(true);
      // A job that threw has left the step empty.
      if (!step) return present->OnFailed();
      step();
    });
  });
}

}  // namespace TandrelBackend::Server
