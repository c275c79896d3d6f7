#include "backend/server/HTTPServer.h"

#include <httplib.h>

#include "engine/data/Format.h"
#include "engine/device/Content.h"
#include "engine/device/Files.h"

namespace TandrelBackend::Server {

namespace {

constexpr char loopback[] = "127.0.0.1", avatar[] = "anchor";
constexpr size_t longestBody = 8 << 20;  // a child's history grows by a megabyte in some 4,000 games

/// The library holds a body to the limit only when its length is told beforehand and it isn't packed.
httplib::Server::HandlerResponse RefuseUnboundedBody(const httplib::Request& request,
                                                     httplib::Response& response) {
  const bool isMeasured = request.method == "GET" || request.has_header("Content-Length");
  if (isMeasured && !request.has_header("Transfer-Encoding") && !request.has_header("Content-Encoding"))
    return httplib::Server::HandlerResponse::Unhandled;
  response.status = 411;
  return httplib::Server::HandlerResponse::Handled;
}

bool IsAboutSomebody(const std::string& field) {
  return field.starts_with("User") || field.starts_with("Team") || field.starts_with("Learner");
}

}  // namespace

struct HTTPServer::Listener {
  httplib::Server http;
  std::thread thread;
  std::mutex feedbackMutex;

  Listener() {
    http.new_task_queue = [] { return new httplib::ThreadPool(4); };
    http.set_payload_max_length(longestBody);
    http.set_pre_routing_handler(RefuseUnboundedBody);
    http.set_keep_alive_max_count(1);  // an idle connection would hold a thread, and hold up the end
    http.set_tcp_nodelay(true);
    http.set_socket_options([](int socket) {  // the library's own choice would share the port with others
      const int yes = 1;
      setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    http.set_exception_handler([](const httplib::Request&, httplib::Response& response, std::exception_ptr) {
      response.status = 500;
      response.set_content(R"({"detail":"The server could not do that."})", "application/json");
    });
  }

  void ServeAccounts(Accounts& accounts) {
    const auto serve = [&accounts](const httplib::Request& request, httplib::Response& response) {
      const bool isSecure = request.get_header_value("X-Forwarded-Proto") == "https";
      const Answer answer = accounts.Serve(
          {request.method, request.matches[1], request.get_header_value("Authorization"), request.body,
           (isSecure ? "https://" : "http://") + request.get_header_value("Host")});
      response.status = answer.status;
      response.set_content(answer.body.ToJSONText(), "application/json");
    };
    const std::string calls = "/api/(.{0,100})";
    http.Get(calls, serve).Post(calls, serve).Patch(calls, serve).Put(calls, serve).Delete(calls, serve);
  }

  void ServeFiles(const std::string& folder) {
    http.Get("/ping", [](auto&, httplib::Response& response) { response.set_content("ok", "text/plain"); });
    http.Get("/config/force-update.json", [file = folder + "/force-update.json"](auto&, auto& response) {
      response.set_content(FileExists(file) ? ReadFile(file) : "{}", "application/json");
    });
    http.Get("/media/avatar.png",
             [file = ContentFile(Format("pictures/{0}.png", avatar))](auto&, auto& response) {
               response.set_content(ReadFile(file), "image/png");
             });
  }

  void ServeFeedback(const std::string& file, bool isAnonymous) {
    http.Post("/forms/feedback", [=, this](const httplib::Request& request, httplib::Response& response) {
      if (request.params.empty()) return void(response.status = 400);
      JSONNode form;
      for (const auto& [name, value] : request.params) {
        if (!isAnonymous || !IsAboutSomebody(name)) form.Set(name, value);
      }
      const std::lock_guard lock(feedbackMutex);
      WriteFile(file, (FileExists(file) ? ReadFile(file) : "") + form.ToJSONText() + "\n");
    });
  }
};

HTTPServer::HTTPServer(Options options)
    : accounts(options.folder, options.cipherKey, options.passwordIterations),
      _port(options.port),
      _listener(std::make_unique<Listener>()) {
  _listener->ServeAccounts(accounts);
  _listener->ServeFiles(options.folder);
  // Feedback is for people to read, so it must not tell what the accounts keep enciphered.
  _listener->ServeFeedback(options.folder + "/feedback.jsonl", options.cipherKey.has_value());

  httplib::Server& http = _listener->http;
  const bool isBound =
      _port ? http.bind_to_port(loopback, _port) : (_port = http.bind_to_any_port(loopback)) > 0;
  if (!isBound) throw InvalidOperationError(Format("The server can't listen on port {0}", options.port));
  _listener->thread = std::thread([&http] { http.listen_after_bind(); });
  while (!http.is_running()) std::this_thread::yield();  // until then it can't be stopped
}

HTTPServer::~HTTPServer() {
  _listener->http.stop();
  _listener->thread.join();
}

std::string HTTPServer::address() const { return Format("http://{0}:{1}", loopback, _port); }

}  // namespace TandrelBackend::Server
