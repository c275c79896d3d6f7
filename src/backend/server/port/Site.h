#pragma once

#include <optional>
#include <string>

#include "backend/server/port/SocketService.h"

namespace TandrelBackend::Server {

struct Request {
  std::string method, path;
  std::string authorization, body;
  std::string site;    ///< "http://HOST:PORT", as the client reaches the server.
  std::string sender;  ///< The client's network address.
  /// The "last_modified" of the record that the change was made for; empty when it holds for any.
  std::string ifMatch;
};

struct Response {
  int status = 200;
  std::string body;
  std::string type = "application/json";

  /// The detail is a plain sentence without quotation marks.
  static Response Refusal(int status, const std::string& detail) {
    return {status, R"({"detail":")" + detail + R"("})"};
  }
};

/// What a port serves. The port asks on its worker threads, several at once.
class Site {
 public:
  virtual ~Site() = default;

  virtual Response Respond(const Request& request) = 0;
  /// Asked before a long body is read.
  virtual bool IsSignedIn(const Request& request) = 0;
  /// Asked before a WebSocket is handed to its service, and now and then while it is open. Missing when the
  /// sender has no place in that team.
  virtual std::optional<SocketService::Identity> Identify(const Request& request, int team) = 0;
  /// Whether the request takes long by design, so that it must wait apart from the others. This one question
  /// comes on the port's own thread.
  virtual bool IsSlow(const Request& request) const = 0;
};

}  // namespace TandrelBackend::Server
