#include "engine/test/TestServer.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/core/Error.h"
#include "engine/data/Format.h"

namespace Engine {

namespace {

/// The head of a request and as much body as the head announces.
std::string Read(int connection) {
  std::string request;
  size_t expected = std::string::npos;
  char bytes[4096];
  while (request.size() < expected) {
    const ssize_t count = recv(connection, bytes, sizeof bytes, 0);
    if (count <= 0) break;
    request.append(bytes, size_t(count));
    const size_t headEnd = request.find("\r\n\r\n");
    if (expected != std::string::npos || headEnd == std::string::npos) continue;
    const std::string announced = "Content-Length: ";
    const size_t length = request.find(announced);
    expected = headEnd + 4 + (length < headEnd ? std::stoul(request.substr(length + announced.size())) : 0);
  }
  return request;
}

}  // namespace

TestServer::TestServer() : _listening(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
  sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
  auto* any = reinterpret_cast<sockaddr*>(&address);
  socklen_t size = sizeof address;
  if (bind(_listening, any, size) || listen(_listening, 16) || getsockname(_listening, any, &size)) {
    throw InvalidOperationError("The test server can't listen");
  }
  _port = ntohs(address.sin_port);
  _thread = std::thread([this] { Listen(); });
}

TestServer::~TestServer() {
  shutdown(_listening, SHUT_RDWR);
  _thread.join();
  {
    const std::lock_guard lock(_mutex);
    _isEnding = true;
    _changed.notify_all();
  }
  for (std::thread& talking : _talking) talking.join();
  close(_listening);
}

std::string TestServer::Address(const std::string& path) const {
  return Format("http://127.0.0.1:{0}{1}", _port, path);
}

void TestServer::Serve(const std::string& path, Answer answer) {
  const std::lock_guard lock(_mutex);
  _answers[path] = std::move(answer);
}

std::vector<std::string> TestServer::requests() {
  const std::lock_guard lock(_mutex);
  return _requests;
}

int TestServer::mostAtOnce() {
  const std::lock_guard lock(_mutex);
  return _mostAtOnce;
}

void TestServer::Listen() {
  for (int connection; (connection = accept(_listening, nullptr, nullptr)) >= 0;) {
    _talking.emplace_back([this, connection] { Talk(connection); });
  }
}

void TestServer::Talk(int connection) {
  const std::string request = Read(connection);
  const size_t start = request.find(' ') + 1;
  const std::string path = request.substr(start, request.find_first_of(" ?", start) - start);
  Answer answer{.body = "not found", .status = 404};
  {
    std::unique_lock lock(_mutex);
    _requests.push_back(request);
    _mostAtOnce = std::max(_mostAtOnce, ++_atOnce);
    if (const auto found = _answers.find(path); found != _answers.end()) answer = found->second;
    _changed.notify_all();
    _changed.wait(lock, [&] { return _mostAtOnce >= answer.heldUntil || _isEnding; });
  }
  std::this_thread::sleep_for(std::chrono::duration<double>(answer.delay));
  const size_t half = answer.body.size() / 2;
  const std::string head =
      Format("HTTP/1.1 {0} Answer\r\nContent-Length: {1}\r\n{2}{3}\r\n", answer.status, answer.body.size(),
             answer.headers, answer.staysOpen ? "" : "Connection: close\r\n");
  {
    const std::lock_guard lock(_mutex);
    --_atOnce;
  }
  const auto say = [&](const std::string& text) { send(connection, text.data(), text.size(), MSG_NOSIGNAL); };
  say(head + answer.body.substr(0, half));
  std::this_thread::sleep_for(std::chrono::duration<double>(answer.pause));
  if (!answer.breaksOff) say(answer.body.substr(half));
  if (answer.staysOpen) {
    std::unique_lock lock(_mutex);
    _changed.wait(lock, [&] { return _isEnding; });
  }
  close(connection);
}

}  // namespace Engine
