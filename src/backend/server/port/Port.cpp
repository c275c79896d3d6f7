/*
 * Listens on one address with libwebsockets and runs the library's events on one thread. Each
 * event goes to the peer kept for its connection: a Caller for a plain request, a Socket for an
 * upgraded one. Workers hand their results back through Post, which queues a step and wakes the
 * loop, so peers and their shared counts need no lock. The constructor either listens or throws,
 * and the destructor joins the thread before it frees what the thread uses.
 */
#include "backend/server/port/Port.h"

#include <libwebsockets.h>
#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <unordered_map>
#include <utility>

#include "backend/server/port/Caller.h"
#include "backend/server/port/Socket.h"
#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "engine/data/Format.h"
#include "engine/device/Files.h"

namespace TandrelBackend::Server {

/// Why a port can't be listened on: the library doesn't tell.
static std::string FaultOf(const Port::Options& options) {
  // Binds once more with a socket of its own, whose errno tells what the library doesn't.
  // AI_NUMERICHOST keeps this from looking up names.
  const addrinfo numeric{.ai_flags = AI_NUMERICHOST, .ai_socktype = SOCK_STREAM};
  addrinfo* found = nullptr;
  if (getaddrinfo(options.address.c_str(), ToText(options.number).c_str(), &numeric, &found) != 0)
    return options.address + " is no network address";
  const std::unique_ptr<addrinfo, void (*)(addrinfo*)> address(found, &freeaddrinfo);
  const int socket = ::socket(address->ai_family, SOCK_STREAM | SOCK_CLOEXEC, 0), on = 1;
  setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
  // errno is read before close() can change it. When this bind succeeds, the fault is 0 and the
  // general message at the end serves.
  const int fault = bind(socket, address->ai_addr, address->ai_addrlen) == 0 ? 0 : errno;
  close(socket);
  if (fault == EADDRINUSE) return Format("Another program uses port {0} already", options.number);
  if (fault == EADDRNOTAVAIL) return Format("This machine doesn't have the address {0}", options.address);
  return Format("The server can't listen on port {0} of {1}{2}", options.number, options.address,
                options.certificate.empty() ? "" : " with this certificate and key");
}

/// Runs the loop of libwebsockets on a thread of its own, and hands each event to the peer that it concerns.
class Port::Loop {
 public:
  // Listen needs _context, whose strings it gives to the library, and the thread starts last, when
  // all that it uses is set. The slow workers' first number is a quarter of the processor's
  // threads, kept within 1 to 4: 8 give 2, while 2, or an unknown count of 0, give 1.
  Loop(const Options& options, Site& site, SocketService* service)
      : _service(service),
        _context(new PeerContext{options, site, [this](auto step) { Post(std::move(step)); }, Workers(6, 4),
                                 Workers(std::clamp(std::thread::hardware_concurrency() / 4, 1u, 4u), 4)}) {
    Listen(options);
    if (_service) Connect(*_service);
    _thread = std::thread([this] { Run(); });
  }

  ~Loop() {
    // Set before the wake-up, so that the loop sees it as soon as lws_service returns.
    _isEnding = true;
    lws_cancel_service(_library.get());
    _thread.join();
    _sockets.clear();
    // A Caller counts itself out of _context when it is destroyed, so the peers go first. OnClosed
    // isn't called for them, and Forget finds nothing when the library later reports their
    // connections destroyed.
    _peers.clear();
    _context.reset();  // the workers end while they can still wake the library
    _library.reset();
  }

  int number = 0;
  std::string address;

 private:
  void Listen(const Options& options) {
    const bool isSecure = !options.certificate.empty(),
               isIPv6 = options.address.find(':') != std::string::npos;
    if (!isSecure && options.address != loopback)
      throw InvalidOperationError("The server needs a certificate to listen beyond this machine");
    for (const std::string& file : {options.certificate, options.key}) {
      if (isSecure && !FileExists(file))
        throw InvalidOperationError(Format("The certificate or its key isn't there: \"{0}\"", file));
    }
    // Static, since the library goes on using the list after this method returns. The empty entry
    // ends it.
    static const lws_protocols protocols[] = {
        {.name = "rooms", .callback = OnEvent, .tx_packet_size = 64 << 10}, {}};
    // With a patience of 50, a quiet connection gets a ping after 20 seconds and is closed after
    // 50, which leaves 30 for the answer.
    _pings = {.secs_since_valid_ping = uint16_t(options.patience * 2 / 5),
              .secs_since_valid_hangup = uint16_t(options.patience)};
    lws_context_creation_info info{};
    info.iface = _context->options.address.c_str();
    info.port = options.number;
    info.protocols = protocols;
    info.user = this;
    info.uid = info.gid = -1;
    info.timeout_secs = info.timeout_secs_ah_idle = unsigned(3 * options.patience);
    info.retry_and_idle_policy = &_pings;
    // With explicit vhosts, creating the context doesn't listen yet; lws_create_vhost below does,
    // and fails if it can't bind.
    info.options = LWS_SERVER_OPTION_EXPLICIT_VHOSTS | LWS_SERVER_OPTION_FAIL_UPON_UNABLE_TO_BIND |
                   LWS_SERVER_OPTION_VALIDATE_UTF8 | (isIPv6 ? 0 : LWS_SERVER_OPTION_DISABLE_IPV6);
    if (isSecure) {
      info.options |= LWS_SERVER_OPTION_DO_SSL_GLOBAL_INIT;
      info.ssl_cert_filepath = _context->options.certificate.c_str();
      info.ssl_private_key_filepath = _context->options.key.c_str();
      // Keeps clients from agreeing on HTTP/2, since Caller writes its responses as HTTP/1.1 text.
      info.alpn = "http/1.1";
    }
    lws_set_log_level(0, nullptr);
    _library.reset(lws_create_context(&info));
    lws_vhost* host = _library ? lws_create_vhost(_library.get(), &info) : nullptr;
    // Asked of the library, because for a port number of 0 the system chooses one.
    number = host ? lws_get_vhost_listen_port(host) : 0;
    if (number <= 0) throw InvalidOperationError(FaultOf(options));
    // An IPv6 address needs brackets to keep its colons apart from the one before the port.
    address = Format(isIPv6 ? "{0}://[{1}]:{2}" : "{0}://{1}:{2}", isSecure ? "https" : "http",
                     options.address, number);
  }

  void Connect(SocketService& service) {
    // The service knows sockets by id, so one that has closed meanwhile is simply not found.
    // _sockets has no lock, so both functions are for the port's thread.
    service.send = [this](SocketService::Connection id, std::string_view text) {
      if (const auto found = _sockets.find(id); found != _sockets.end()) found->second->Send(text);
    };
    service.close = [this](SocketService::Connection id) {
      if (const auto found = _sockets.find(id); found != _sockets.end())
        found->second->Close(LWS_CLOSE_STATUS_NORMAL);
    };
  }

  void Run() {
    while (!_isEnding) {
      lws_service(_library.get(), 0);
      for (const auto& step : TakePosted()) Guard("The port", step);
    }
  }

  void Post(std::function<void()> step) {
    const std::lock_guard lock(_mutex);
    _posted.push_back(std::move(step));
    // Only the first step of a batch wakes the loop; those added before TakePosted go along with
    // it.
    if (_posted.size() == 1) lws_cancel_service(_library.get());
  }

  std::vector<std::function<void()>> TakePosted() {
    // The steps are taken under the lock but run without it, so a step may itself call Post.
    const std::lock_guard lock(_mutex);
    return std::exchange(_posted, {});
  }

  static int OnEvent(lws* connection, lws_callback_reasons reason, void*, void* bytes, size_t count) {
    // Stays false when Handle throws, which closes the connection. No exception may pass through
    // the library's C code.
    bool staysOpen = false;
    Guard("The port", [&] {
      auto* loop = static_cast<Loop*>(lws_context_user(lws_get_context(connection)));
      staysOpen = loop->Handle(connection, reason, static_cast<const char*>(bytes), count);
    });
    return staysOpen ? 0 : -1;
  }

  /// Answers whether the connection stays open.
  bool Handle(lws* connection, lws_callback_reasons reason, const char* bytes, size_t count) {
    switch (reason) {
      case LWS_CALLBACK_HTTP: return Open(connection, std::make_shared<Caller>(connection, *_context));
      case LWS_CALLBACK_HTTP_CONFIRM_UPGRADE: return MayUpgrade(connection, bytes);
      case LWS_CALLBACK_RAW_ADOPT: return false;  // a CONNECT request, which would never time out
      case LWS_CALLBACK_ESTABLISHED: return OpenSocket(connection);
      case LWS_CALLBACK_HTTP_BODY:
      case LWS_CALLBACK_RECEIVE:
        if (Peer* peer = Find(connection)) peer->OnReceived({bytes, count});
        return true;
      case LWS_CALLBACK_HTTP_WRITEABLE:
      case LWS_CALLBACK_SERVER_WRITEABLE: return !Find(connection) || Find(connection)->OnWritable();
      case LWS_CALLBACK_TIMER:
        if (auto* socket = dynamic_cast<Socket*>(Find(connection))) socket->CheckTokenAgain();
        return true;
      // Both events can come for one connection. The second finds no peer, so OnClosed runs once.
      case LWS_CALLBACK_WS_PEER_INITIATED_CLOSE:
      case LWS_CALLBACK_WSI_DESTROY: Forget(connection); return true;
      default: return true;
    }
  }

  bool MayUpgrade(lws* connection, const char* protocol) const {
    // Room for "/rooms" and its terminator. A path too long for it isn't copied, and so doesn't
    // match.
    char path[8]{};
    lws_hdr_copy(connection, path, sizeof path, WSI_TOKEN_GET_URI);
    if (_service && ToLower(protocol) == "websocket" && path == std::string_view("/rooms")) return true;
    lws_return_http_status(connection, HTTP_STATUS_NOT_FOUND, nullptr);
    return false;
  }

  bool Open(lws* connection, const std::shared_ptr<Peer>& peer) {
    // A connection that already has a peer is closed instead of serving a second request. The peer
    // is stored before OnOpened, which may call Await or refuse the request at once.
    if (!_peers.emplace(connection, peer).second) return false;
    peer->OnOpened();
    return true;
  }

  bool OpenSocket(lws* connection) {
    // Checked before the socket is entered in _sockets, where a refusal by Open would leave a
    // pointer to a destroyed socket.
    if (Find(connection)) return false;
    const auto socket = std::make_shared<Socket>(connection, *_context, *_service, ++_lastSocket);
    _sockets[socket->id] = socket.get();
    return Open(connection, socket);
  }

  Peer* Find(lws* connection) const {
    const auto found = _peers.find(connection);
    return found == _peers.end() ? nullptr : found->second.get();
  }

  void Forget(lws* connection) {
    // The extracted entry keeps the peer alive until OnClosed has run, though neither map finds it
    // any more.
    const auto entry = _peers.extract(connection);
    if (!entry) return;
    if (const auto* socket = dynamic_cast<Socket*>(entry.mapped().get())) _sockets.erase(socket->id);
    entry.mapped()->OnClosed();
  }

  SocketService* const _service;
  std::unordered_map<lws*, std::shared_ptr<Peer>> _peers;
  // Borrowed pointers to peers that _peers owns; Forget removes both entries together.
  std::unordered_map<SocketService::Connection, Socket*> _sockets;
  SocketService::Connection _lastSocket = 0;

  std::mutex _mutex;  // guards the posted steps
  std::vector<std::function<void()>> _posted;
  std::atomic<bool> _isEnding = false;

  lws_retry_bo_t _pings{};
  std::unique_ptr<PeerContext> _context;
  std::unique_ptr<lws_context, decltype(&lws_context_destroy)> _library{nullptr, &lws_context_destroy};
  std::thread _thread;
};

Port::Port(const Options& options, Site& site, SocketService* service)
    : _loop(std::make_unique<Loop>(options, site, service)) {}
// Defined here because destroying the unique_ptr needs the complete Loop.
Port::~Port() = default;

// Number and address are set before the loop's thread starts and don't change afterwards, so
// reading them needs no lock.
int Port::number() const { return _loop->number; }
std::string Port::address() const { return _loop->address; }

}  // namespace TandrelBackend::Server
