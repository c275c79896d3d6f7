#include "backend/server/port/Port.h"

#include <gtest/gtest.h>

#include <atomic>
#include <semaphore>

#include "backend/server/port/Caller.h"
#include "backend/test/RawClient.h"
#include "engine/core/Error.h"
#include "engine/data/Format.h"
#include "engine/device/Files.h"

namespace TandrelBackend::Server {
namespace {

/// Knows the token "good" as user 1 of team 5, and answers a request with its sender and its body.
class EchoSite : public Site {
 public:
  std::counting_semaphore<> slowTurns{0};
  std::atomic<bool> isTokenWithdrawn = false;

  Response Respond(const Request& request) override {
    if (request.path != "/") slowTurns.acquire();
    return {200, request.sender + " " + request.body};
  }
  bool IsSignedIn(const Request& request) override { return request.authorization == "good"; }
  std::optional<SocketService::Identity> Identify(const Request& request, int team) override {
    if (!IsSignedIn(request) || team != 5 || isTokenWithdrawn) return std::nullopt;
    return SocketService::Identity{1, team};
  }
  bool IsSlow(const Request& request) const override { return request.path == "/slow"; }
};

/// Greets with the team, echoes, and tells the first connection of each one that closes.
class EchoService : public SocketService {
  void OnOpened(Connection connection, std::optional<Identity> identity) override {
    send(connection, identity ? Format("team {0}", identity->team) : "guest");
  }
  void OnMessage(Connection connection, std::string_view text) override {
    for (int left = text == "flood" ? 1000 : 0; left > 0; --left) send(connection, std::string(100'000, 'x'));
    send(connection, text);
    if (text == "bye") close(connection);
  }
  void OnClosed(Connection connection) override { send(1, Format("{0} has gone", connection)); }
};

class ServerPort : public testing::Test {
 protected:
  void Start(Port::Options options) { port.emplace(options, site, &service); }
  RawClient Connect() { return RawClient(port->number()); }
  RawClient OpenSocket(const std::string& token = "good", int team = 5) {
    RawClient client = Connect();
    client.Upgrade(Format("/rooms?team={0}", team), token);
    return client;
  }
  std::string Exchange(const std::string& request) {
    RawClient client = Connect();
    client.Write(request);
    return client.ReadAll();
  }

  void SetUp() override { Start({.patience = 600}); }

  EchoSite site;
  EchoService service;
  std::optional<Port> port;
};

TEST_F(ServerPort, ReadsOnlyBodiesOfAToldAndFairLength) {
  const auto post = [](const std::string& headers, size_t length) {
    return Format("POST / HTTP/1.1\r\n{0}Content-Length: {1}\r\n\r\n", headers, length) +
           std::string(length, 'x');
  };
  const std::pair<std::string, const char*> cases[] = {
      {post("", 0), "200"},
      {post("", 16 << 10), "200"},
      {post("", 17 << 10), "413"},
      {post("Authorization: guessed\r\n", 1 << 20), "401"},
      {post("Authorization: good\r\n", 9 << 20), "413"},
      {post("Content-Encoding: gzip\r\n", 2), "411"},
      {"POST / HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\n", "411"},
      {"GET /elsewhere HTTP/1.1\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n\r\n", "404"},
      {"GET / HTTP/1.1\r\n\r\nGET / HTTP/1.1\r\n\r\n", "200"}};
  for (const auto& [request, status] : cases)
    EXPECT_EQ(Exchange(request).substr(0, 12).erase(0, 9), status) << request.substr(0, 80);
  EXPECT_TRUE(Exchange(post("Authorization: good\r\nX-Forwarded-For: 10.0.0.1, 10.0.0.2\r\n", 1 << 20))
                  .ends_with("\r\n10.0.0.2 " + std::string(1 << 20, 'x')));
  Start({.proxy = "10.0.0.8", .patience = 600});
  EXPECT_TRUE(Exchange(post("X-Forwarded-For: 10.0.0.2\r\n", 1)).ends_with("\r\n127.0.0.1 x"));
}

TEST_F(ServerPort, AnswersBesideStalledAndSlowRequests) {
  std::vector<RawClient> others;
  for (const char* start :
       {"GET / HT", "POST / HTTP/1.1\r\nContent-Length: 9\r\n\r\nx", "GET /slow HTTP/1.1\r\n\r\n",
        "GET /long HTTP/1.1\r\nX-Forwarded-For: 10.0.0.66\r\n\r\n"}) {
    for (int left = 20; left > 0; --left) others.emplace_back(Connect()).Write(start);
  }
  EXPECT_TRUE(Exchange("GET / HTTP/1.1\r\n\r\n").starts_with("HTTP/1.1 200"));
  site.slowTurns.release(40);
  EXPECT_TRUE(others.back().ReadAll().starts_with("HTTP/1.1 200"));
}

TEST_F(ServerPort, WhoeverStallsForLongestGivesWayWhenOneSenderHoldsTooMuch) {
  const std::string head = Format(
      "POST / HTTP/1.1\r\nAuthorization: good\r\nX-Forwarded-For: 10.0.0.1\r\nContent-Length: {0}\r\n\r\n",
      Caller::longestBody);
  const std::string body(Caller::longestBody, 'x');
  // One client has announced a long body, some lack its last byte, and some don't read their long response.
  std::vector<RawClient> stalled;
  stalled.emplace_back(Connect()).Write(head + "x");
  for (size_t held = 0; held <= Caller::mostHeldForOneSender + body.size(); held += body.size()) {
    const bool isComplete = held >= Caller::mostHeldForOneSender / 2;
    stalled.emplace_back(Connect()).Write((head + body).substr(0, head.size() + body.size() - !isComplete));
    if (isComplete) ASSERT_EQ(stalled.back().Read(12), "HTTP/1.1 200");
  }
  EXPECT_TRUE(Exchange(head + body).starts_with("HTTP/1.1 200"));
  EXPECT_EQ(stalled[1].ReadAll(), "");
  EXPECT_GT(stalled.back().ReadAll().size(), body.size());
}

TEST_F(ServerPort, ClosesASocketWhoseTokenIsWithdrawn) {
  Start({.patience = 600, .tokenCheckSeconds = 1});
  RawClient member = OpenSocket();
  EXPECT_EQ(member.Receive(), "team 5");
  site.isTokenWithdrawn = true;
  EXPECT_FALSE(member.Receive());
}

TEST_F(ServerPort, OpensASocketForATeamsOwnToken) {
  RawClient member = OpenSocket();
  member.Send("early");
  EXPECT_EQ(member.Receive(), "team 5");
  EXPECT_EQ(member.Receive(), "early");
  EXPECT_FALSE(OpenSocket("good", 6).Receive());
  EXPECT_FALSE(OpenSocket("guessed").Receive());
  EXPECT_FALSE(OpenSocket("").Receive());

  Start({.admitsGuests = true, .patience = 600});
  EXPECT_EQ(OpenSocket("").Receive(), "guest");
  EXPECT_FALSE(OpenSocket("guessed").Receive());
}

TEST_F(ServerPort, TellsTheServiceOfEveryWayThatASocketEnds) {
  RawClient first = OpenSocket();
  first.Receive();
  const std::string longest(SocketService::longestMessage, 'x');
  first.Send(longest);
  EXPECT_EQ(first.Receive(), longest);

  int id = 1;
  for (const std::string& text : {std::string("bye"), longest + "x", std::string("\xff")}) {
    {
      RawClient other = OpenSocket();
      other.Receive();
      other.Send(text);
      if (text == "bye") EXPECT_EQ(other.Receive(), "bye");
      EXPECT_FALSE(other.Receive());
    }
    EXPECT_EQ(first.Receive(), Format("{0} has gone", ++id));
  }
  RawClient deaf = OpenSocket();
  deaf.Send("flood");
  EXPECT_EQ(first.Receive(), Format("{0} has gone", ++id));
}

TEST_F(ServerPort, DropsASocketThatAnswersNoPing) {
  Start({.patience = 3});
  OpenSocket().ReadAll();
}

TEST_F(ServerPort, TellsWhyItCantListen) {
  const TemporaryFolder folder;
  const std::string empty = folder.path + "/empty.pem";
  WriteFile(empty, "");
  const std::pair<Port::Options, const char*> cases[] = {
      {{.address = "0.0.0.0"}, "needs a certificate"},
      {{.certificate = "missing.pem", .key = "missing.key"}, "missing.pem"},
      {{.certificate = empty, .key = empty}, "certificate and key"},
      {{.address = "192.0.2.1", .certificate = empty, .key = empty}, "192.0.2.1"},
      {{.number = port->number()}, "Another program"}};
  for (const auto& [options, reason] : cases) {
    try {
      Port(options, site, nullptr);
      ADD_FAILURE() << reason;
    } catch (const Error& error) {
      EXPECT_NE(std::string(error.what()).find(reason), std::string::npos) << error.what();
    }
  }
}

}  // namespace
}  // namespace TandrelBackend::Server
