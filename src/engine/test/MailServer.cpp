#include "engine/test/MailServer.h"

#include <arpa/inet.h>
#include <openssl/ssl.h>
#include <unistd.h>

#include <functional>

#include "engine/core/Error.h"
#include "engine/data/Format.h"

namespace Engine {

namespace {

using Send = std::function<void(const std::string&)>;
/// Answers what has come, or nothing at the end of the connection.
using Receive = std::function<std::string()>;

/// Answers line by line until there is a mail, or the client asks for a cipher.
std::string Converse(const Send& send, const Receive& receive, const std::string& abilities) {
  std::string heard, waiting;
  bool isMail = false;
  while (true) {
    const size_t end = waiting.find("\r\n");
    if (end == std::string::npos) {
      const std::string more = receive();
      if (more.empty()) return heard;
      waiting += more;
      continue;
    }
    const std::string line = waiting.substr(0, end);
    waiting.erase(0, end + 2);
    heard += line + "\n";
    const auto begins = [&](const char* word) { return line.starts_with(word); };
    if (isMail) {
      if (line != ".") continue;
      send("250 Taken\r\n");
      return heard;
    } else if (begins("EHLO")) {
      send("250-Ahoy\r\n250 " + abilities + "\r\n");
    } else if (begins("STARTTLS")) {
      send("220 Go on\r\n");
      return heard;
    } else if (line == "AUTH PLAIN") {
      send("334 \r\n");
    } else if (begins("DATA")) {
      isMail = true;
      send("354 Go on\r\n");
    } else {  // a line that is no command holds the password
      send(begins("MAIL") || begins("RCPT") ? "250 Good\r\n" : "235 Welcome\r\n");
    }
  }
}

}  // namespace

MailServer::MailServer() : _listening(socket(AF_INET, SOCK_STREAM, 0)) {
  const std::string making = Format(
      "openssl req -x509 -newkey ed25519 -nodes -subj /CN=Mail -addext subjectAltName=IP:127.0.0.1 "
      "-out '{0}' -keyout '{1}/key.pem' 2> /dev/null",
      certificates(), _folder.path);
  sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
  socklen_t length = sizeof address;
  sockaddr* place = reinterpret_cast<sockaddr*>(&address);
  if (std::system(making.c_str()) != 0 || bind(_listening, place, length) != 0 ||
      listen(_listening, 1) != 0 || getsockname(_listening, place, &length) != 0)
    throw InvalidOperationError("The mail server can't start");
  _host = Format("127.0.0.1:{0}", ntohs(address.sin_port));
  _thread = std::thread([this] { Serve(); });
}

void MailServer::Serve() {
  const int connection = accept(_listening, nullptr, nullptr);
  if (connection < 0) return;
  char bytes[4096];
  const auto read = [&](int count) { return std::string(bytes, size_t(std::max(0, count))); };
  const auto say = [&](const std::string& text) {
    ::send(connection, text.data(), text.size(), MSG_NOSIGNAL);
  };
  say("220 Ahoy\r\n");
  Converse(say, [&] { return read(int(recv(connection, bytes, sizeof bytes, 0))); }, "STARTTLS");

  SSL_CTX* context = SSL_CTX_new(TLS_server_method());
  SSL_CTX_use_certificate_file(context, certificates().c_str(), SSL_FILETYPE_PEM);
  SSL_CTX_use_PrivateKey_file(context, (_folder.path + "/key.pem").c_str(), SSL_FILETYPE_PEM);
  SSL* cipher = SSL_new(context);
  SSL_set_fd(cipher, connection);
  if (SSL_accept(cipher) == 1) {
    _heard = Converse([&](const std::string& text) { SSL_write(cipher, text.data(), int(text.size())); },
                      [&] { return read(SSL_read(cipher, bytes, sizeof bytes)); }, "AUTH PLAIN");
  }
  SSL_free(cipher);
  SSL_CTX_free(context);
  close(connection);
}

std::string MailServer::Heard() {
  Close();
  return _heard;
}

void MailServer::Close() {
  if (!_thread.joinable()) return;
  shutdown(_listening, SHUT_RDWR);
  _thread.join();
  close(_listening);
}

}  // namespace Engine
