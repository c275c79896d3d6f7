#include "backend/test/RawClient.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/core/Error.h"
#include "engine/data/Format.h"

namespace TandrelBackend {

namespace {
enum FrameKind { TextFrame = 1, CloseFrame = 8, PingFrame, PongFrame };
}

RawClient::RawClient(int port) : _socket(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
  const timeval hang{.tv_sec = 300};
  setsockopt(_socket, SOL_SOCKET, SO_RCVTIMEO, &hang, sizeof hang);
  const int atOnce = 1;  // or a second message would wait until the first one is acknowledged
  setsockopt(_socket, IPPROTO_TCP, TCP_NODELAY, &atOnce, sizeof atOnce);
  const sockaddr_in address{AF_INET, htons(uint16_t(port)), {htonl(INADDR_LOOPBACK)}};
  if (connect(_socket, reinterpret_cast<const sockaddr*>(&address), sizeof address))
    throw InvalidOperationError("Nobody listens on that port");
}

RawClient::~RawClient() {
  if (_socket >= 0) close(_socket);
}

void RawClient::Write(std::string_view bytes) { send(_socket, bytes.data(), bytes.size(), MSG_NOSIGNAL); }

std::string RawClient::Read(size_t count) {
  std::string bytes;
  for (char piece[16 << 10]; bytes.size() < count;) {
    const ssize_t got = recv(_socket, piece, std::min(sizeof piece, count - bytes.size()), 0);
    if (got < 0 && errno == EAGAIN) throw InvalidOperationError("The server neither answers nor closes");
    if (got <= 0) break;
    bytes.append(piece, size_t(got));
  }
  return bytes;
}

void RawClient::Upgrade(const std::string& path, const std::string& authorization) {
  Write(
      Format("GET {0} HTTP/1.1\r\nHost: localhost\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n"
             "Sec-WebSocket-Version: 13\r\nSec-WebSocket-Key: AAAAAAAAAAAAAAAAAAAAAA==\r\n{1}\r\n",
             path, authorization.empty() ? "" : "Authorization: " + authorization + "\r\n"));
  for (std::string head, next; !head.ends_with("\r\n\r\n") && !(next = Read(1)).empty();) head += next;
}

void RawClient::Send(std::string_view text) { SendFrame(TextFrame, text); }

void RawClient::SendFrame(int kind, std::string_view bytes) {
  const size_t length = bytes.size();
  const int lengthBytes = length < 126 ? 0 : length < 65536 ? 2 : 8;
  std::string frame{char(0x80 | kind), char(0x80 | (lengthBytes == 0   ? length
                                                    : lengthBytes == 2 ? 126
                                                                       : 127))};
  for (int place = lengthBytes - 1; place >= 0; --place) frame += char(length >> 8 * place);
  Write(frame.append(4, '\0').append(bytes));  // a mask of zeros leaves the bytes as they are
}

std::optional<std::string> RawClient::Receive() {
  for (std::string head; (head = Read(2)).size() == 2;) {
    size_t length = head[1] & 127;
    if (length >= 126) {
      for (const char byte : Read(std::exchange(length, 0) == 126 ? 2 : 8))
        length = length << 8 | uint8_t(byte);
    }
    const int kind = head[0] & 15;
    const std::string bytes = Read(length);
    if (kind == TextFrame) return bytes;
    if (kind == CloseFrame) break;
    if (kind == PingFrame) SendFrame(PongFrame, bytes);
  }
  return std::nullopt;
}

}  // namespace TandrelBackend
