#include "engine/socket/WebSocket.h"

#include <libwebsockets.h>
#include <netdb.h>

#include <deque>
#include <future>
#include <thread>
#include <utility>

namespace Engine {

using NumericAddresses = std::deque<std::string>;

/// On a thread that nobody waits for, since a name server may take many seconds.
static std::future<NumericAddresses> Resolve(std::string host) {
  std::packaged_task<NumericAddresses()> task([host = std::move(host)] {
    NumericAddresses addresses;
    const addrinfo wanted{.ai_socktype = SOCK_STREAM};
    addrinfo* found = nullptr;
    if (getaddrinfo(host.c_str(), nullptr, &wanted, &found)) return addresses;
    for (const addrinfo* one = found; one; one = one->ai_next) {
      char text[NI_MAXHOST];
      if (!getnameinfo(one->ai_addr, one->ai_addrlen, text, sizeof text, nullptr, 0, NI_NUMERICHOST))
        addresses.push_back(text);
    }
    freeaddrinfo(found);
    return addresses;
  });
  auto result = task.get_future();
  std::thread(std::move(task)).detach();
  return result;
}

class WebSocket::Connection {
 public:
  explicit Connection(Options options) : _options(std::move(options)) {
    std::string parts = _options.address;
    const char *scheme = "", *host = "", *path = "";
    isClosed = lws_parse_uri(parts.data(), &scheme, &host, &_port, &path);
    _isSecure = scheme == std::string_view("https");
    _host = host;
    _path = path[0] == '/' ? path : std::string("/") + path;
    if (!isClosed) _resolving = Resolve(_host);
  }

  void Send(std::string_view text) {
    if (isClosed) return;
    _queue.emplace_back(LWS_PRE, '\0').append(text);
    if (_open) lws_callback_on_writable(_open);
  }

  void Work() {
    if (_resolving.valid()) {
      if (_resolving.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
      _untried = _resolving.get();
      CreateContext();
    }
    if (!isClosed && !_isDialling) DialNext();
    // Each turn of the library takes one step only: a read, or a write.
    constexpr int turns = 8;
    for (int turn = 0; turn < turns && !isClosed; ++turn) lws_service(_library.get(), -1);
  }

  std::vector<std::string> arrived;
  bool isClosed = false, wasRefused = false;

 private:
  void CreateContext() {
    static const lws_protocols protocols[] = {{.name = "texts", .callback = OnEvent}, {}};
    lws_context_creation_info info{};
    info.port = CONTEXT_PORT_NO_LISTEN;
    info.protocols = protocols;
    info.user = this;
    info.uid = info.gid = -1;
    info.fd_limit_per_thread = 8;
    info.http_proxy_address =
        "";  // else the library would send even loopback through the environment's proxy
    info.options = _isSecure ? LWS_SERVER_OPTION_DO_SSL_GLOBAL_INIT : 0;
    if (!_options.certificates.empty()) info.client_ssl_ca_filepath = _options.certificates.c_str();
    lws_set_log_level(0, nullptr);
    _library.reset(lws_create_context(&info));
    isClosed = !_library;
  }

  void DialNext() {
    isClosed = _untried.empty();
    if (isClosed) return;
    const std::string address = std::move(_untried.front());
    _untried.pop_front();
    lws_client_connect_info info{};
    info.context = _library.get();
    info.address = address.c_str();
    info.port = _port;
    info.host = _host.c_str();
    info.path = _path.c_str();
    info.alpn = "http/1.1";
    info.ssl_connection = LCCSCF_HTTP_NO_FOLLOW_REDIRECT | (_isSecure ? LCCSCF_USE_SSL : 0);
    _isDialling = true;
    if (!lws_client_connect_via_info(&info)) _isDialling = false;
  }

  static int OnEvent(lws* socket, lws_callback_reasons reason, void*, void* bytes, size_t count) {
    auto* self = socket ? static_cast<Connection*>(lws_context_user(lws_get_context(socket))) : nullptr;
    return !self || self->Handle(socket, reason, static_cast<uint8_t*>(bytes), count) ? 0 : -1;
  }

  /// Answers whether the connection stays open.
  bool Handle(lws* socket, lws_callback_reasons reason, uint8_t* bytes, size_t count) {
    switch (reason) {
      case LWS_CALLBACK_CLIENT_APPEND_HANDSHAKE_HEADER:
        return Authorize(socket, reinterpret_cast<uint8_t**>(bytes), count);
      case LWS_CALLBACK_CLIENT_ESTABLISHED: return lws_callback_on_writable(_open = socket) >= 0;
      case LWS_CALLBACK_CLIENT_RECEIVE: return Take({reinterpret_cast<const char*>(bytes), count});
      case LWS_CALLBACK_CLIENT_WRITEABLE: return Write();
      case LWS_CALLBACK_WS_PEER_INITIATED_CLOSE:
        wasRefused = count >= 2 && bytes[0] * 256 + bytes[1] == LWS_CLOSE_STATUS_POLICY_VIOLATION;
        return true;
      case LWS_CALLBACK_CLIENT_CONNECTION_ERROR:
      case LWS_CALLBACK_CLIENT_CLOSED:
        if (std::exchange(_open, nullptr)) isClosed = true;
        _isDialling = false;
        return true;
      default: return true;
    }
  }

  bool Authorize(lws* socket, uint8_t** header, size_t room) const {
    const std::string& value = _options.authorization;
    if (value.find_first_of("\r\n") != value.npos) return false;
    return value.empty() || !lws_add_http_header_by_token(socket, WSI_TOKEN_HTTP_AUTHORIZATION,
                                                          reinterpret_cast<const uint8_t*>(value.data()),
                                                          int(value.size()), header, *header + room);
  }

  bool Take(std::string_view piece) {
    _message += piece;
    if (_message.size() > longestMessage) return false;
    if (lws_is_final_fragment(_open)) arrived.push_back(std::exchange(_message, {}));
    return true;
  }

  bool Write() {
    while (!_queue.empty()) {
      std::string& next = _queue.front();
      auto* text = reinterpret_cast<uint8_t*>(&next[LWS_PRE]);
      if (lws_write(_open, text, next.size() - LWS_PRE, LWS_WRITE_TEXT) < 0) return false;
      _queue.pop_front();
      if (lws_send_pipe_choked(_open)) break;
    }
    if (!_queue.empty()) lws_callback_on_writable(_open);
    return true;
  }

  const Options _options;
  std::string _host, _path;
  int _port = 0;
  bool _isSecure = false, _isDialling = false;
  std::future<NumericAddresses> _resolving;
  NumericAddresses _untried;
  lws* _open = nullptr;
  std::string _message;
  std::deque<std::string> _queue;  // each with the room before it that the library needs
  // The last member, since the library still calls back as it ends.
  std::unique_ptr<lws_context, decltype(&lws_context_destroy)> _library{nullptr, &lws_context_destroy};
};

WebSocket::WebSocket(Options options) : _connection(std::make_unique<Connection>(std::move(options))) {}
WebSocket::~WebSocket() = default;

void WebSocket::Send(std::string_view text) { _connection->Send(text); }

std::vector<std::string> WebSocket::Receive() {
  _connection->Work();
  return std::exchange(_connection->arrived, {});
}

bool WebSocket::isClosed() const { return _connection->isClosed; }
bool WebSocket::wasRefused() const { return _connection->wasRefused; }

}  // namespace Engine
