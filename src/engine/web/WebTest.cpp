#include "engine/web/Web.h"

#include <filesystem>

#include "engine/core/Time.h"
#include "engine/data/Crypto.h"
#include "engine/data/TimeSpan.h"
#include "engine/device/Files.h"
#include "engine/test/TestApp.h"
#include "engine/test/TestServer.h"
#include "engine/web/Address.h"

namespace Engine {

using Outcome = WebResponse::Outcome;

class WebTest : public TestApp {
 protected:
  WebResponse Send(WebRequest request) { return Await(Web::Send(std::move(request))); }
  WebResponse Get(const std::string& path) { return Send({.address = server.Address(path)}); }

  TestServer server;
};

TEST_F(WebTest, TellsHowRequestsEnd) {
  server.Serve("/fine", {.body = "a story"});
  server.Serve("/broken", {.body = "half a story", .breaksOff = true});
  server.Serve("/silent", {.heldUntil = 99});

  const WebResponse fine = Get("/fine?with=query");
  EXPECT_EQ(fine.outcome, Outcome::Success);
  EXPECT_EQ(fine.body, "a story");
  EXPECT_EQ(fine.status, 200);

  const WebResponse missing = Get("/missing?key=secret");
  EXPECT_EQ(missing.outcome, Outcome::HTTPError);
  EXPECT_EQ(missing.status, 404);
  EXPECT_EQ(missing.body, "not found");
  EXPECT_EQ(log.back(), "GET " + server.Address("/missing") + ": HTTP status 404");

  EXPECT_EQ(Get("/broken").outcome, Outcome::NoConnection);
  EXPECT_EQ(Send({.address = server.Address("/silent"), .timeOut = .005}).outcome, Outcome::NoConnection);
  const WebResponse nobody = Send({.address = "http://127.0.0.1:1/"});
  EXPECT_EQ(nobody.outcome, Outcome::NoConnection);
  EXPECT_NE(nobody.error, "");
  EXPECT_EQ(Send({.address = "ftp://127.0.0.1/"}).outcome, Outcome::NoConnection);
}

TEST_F(WebTest, WaitsForAnAnswerThatHasBegun) {
  server.Serve("/long", {.body = "a long story", .pause = 1.2});
  EXPECT_EQ(Send({.address = server.Address("/long"), .timeOut = .03}).body, "a long story");
}

TEST_F(WebTest, ForgetsAConnectionOverNight) {
  server.Serve("/story", {.body = "a story", .staysOpen = true});
  Get("/story");
  WallClock::Set(WallClock::utcTicks() + TimeSpan(std::chrono::hours(9)).ticks());
  EXPECT_EQ(Send({.address = server.Address("/story"), .timeOut = .05}).body, "a story");
}

TEST_F(WebTest, ForgetsAnOldConnectionThoughThereIsAlwaysSomethingToAsk) {
  server.Serve("/story", {.body = "a story", .staysOpen = true});
  Get("/story");
  for (int request = 0; request < 3; ++request) {
    WallClock::Set(WallClock::utcTicks() + TimeSpan(std::chrono::seconds(25)).ticks());
    Send({.address = "file:///dev/null"});
  }
  EXPECT_EQ(Send({.address = server.Address("/story"), .timeOut = .05}).body, "a story");
}

TEST_F(WebTest, PostsOnNewConnectionsAlone) {
  server.Serve("/story", {.body = "a story", .staysOpen = true});
  Get("/story");
  EXPECT_EQ(Send({.method = "POST", .address = server.Address("/story"), .timeOut = .05}).body, "a story");
}

TEST_F(WebTest, TellsAProxyNothingThatIsForThisMachine) {
  setenv("http_proxy", server.Address("").c_str(), true);
  for (const char* address :
       {"http://127.0.0.1:1/secret", "http://LocalHost:1/secret", "http://[::1]:1/secret"})
    Send({.address = address});
  EXPECT_TRUE(server.requests().empty());
  Send({.address = "http://example.org/"});
  EXPECT_EQ(server.requests().size(), 1u);
  unsetenv("http_proxy");
}

TEST_F(WebTest, SendsBodiesAndHeaders) {
  server.Serve("/users", {.body = "{}"});
  Send({.method = "POST",
        .address = server.Address("/users"),
        .headers = {{"Content-Type", "application/json"}, {"Authorization", "Token 7"}},
        .body = R"({"name":"Zoë"})"});
  const std::string request = server.requests().at(0);
  EXPECT_EQ(request.find("POST /users HTTP/1.1\r\n"), 0u);
  for (const char* part : {"\r\nContent-Type: application/json\r\n", "\r\nAuthorization: Token 7\r\n",
                           "\r\n\r\n{\"name\":\"Zoë\"}"}) {
    EXPECT_NE(request.find(part), std::string::npos) << part << " in " << request;
  }
}

TEST_F(WebTest, KeepsOnlyCompleteFiles) {
  server.Serve("/story", {.body = "new"});
  server.Serve("/broken", {.body = "half", .breaksOff = true});
  const std::string file = DataFolder::path() + "/a story";
  WriteFile(file, "old");
  for (const char* path : {"/broken", "/missing"}) {
    EXPECT_FALSE(Send({.address = server.Address(path), .toFile = file}).isSuccess());
    EXPECT_EQ(ReadFile(file), "old");
  }
  EXPECT_TRUE(Send({.address = server.Address("/story"), .toFile = file}).isSuccess());
  EXPECT_EQ(Send({.address = Address::OfFile(file).text()}).body, "new");
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(DataFolder::path()), {}), 1);
}

TEST_F(WebTest, TakesNoEndlessAnswerFromTheNetwork) {
  // 33 MB of zeros, packed twice.
  const std::string packed = FromBase64(
      "H4sIAAAAAAACA+3dLW4CURgF0AczgiD4ESgELKOGBEx1BdUNC4AtQEJQNZiuoySEBeAq62gdCyANRaCaDsws48056u"
      "krb77c13uthVw1Oe0rlftjsf5//6nVAwAAABC5xfcyycuA0M8Oj0/PAAAAQOwmzUZalAJ/L92ROAAAACB6q8FDq7gQ"
      "uMynqTgAAAAgep3rcVh0AR/Zrj2WBwAAAETvy2AAAAAAlIrBAAAAACgXgwEAAABQLm/X4zqvAoaf2WG2SXyzSFmd08"
      "5vbxtCq3oDx7n3/oGDAAA=");
  server.Serve("/endless", {.body = packed, .headers = "Content-Encoding: gzip, gzip\r\n"});
  const std::string file = DataFolder::path() + "/endless";
  for (const std::string& toFile : {std::string(), file}) {
    const WebResponse response = Send({.address = server.Address("/endless"), .toFile = toFile});
    EXPECT_EQ(response.outcome, Outcome::UnusableData);
    EXPECT_EQ(response.error, "The answer is too long");
  }
  EXPECT_FALSE(FileExists(file));
  WriteFile(file, std::string(33 << 20, ' '));
  EXPECT_TRUE(Send({.address = Address::OfFile(file).text()}).isSuccess()) << "a long recording";
}

TEST_F(WebTest, ChangesOneThingAfterTheOther) {
  server.Serve("/learner", {.delay = .05});
  const auto patch = [&](const char* path, const char* body) {
    return Web::Send({.method = "PATCH", .address = server.Address(path), .body = body, .timeOut = 10});
  };
  patch("/learner", "first");
  Await(patch("/learner", "second"));
  EXPECT_TRUE(server.requests().at(1).ends_with("second"));
  const WebRequest fetch{.address = server.Address("/learner"), .toFile = DataFolder::path() + "/learner"};
  Web::Send(fetch);
  Await(Web::Send(fetch));
  EXPECT_EQ(server.mostAtOnce(), 1);

  for (const char* path : {"/learner", "/other"}) server.Serve(path, {.heldUntil = 2});
  const auto third = patch("/learner", "third"), other = patch("/other", "fourth");
  Await(third);
  Await(other);
  EXPECT_EQ(server.mostAtOnce(), 2);
}

TEST(Address, IsTakenApart) {
  const auto address = Address::Parse("https://example.org/Zoë/a b.tar.mp3?v=2#end");
  ASSERT_TRUE(address);
  EXPECT_EQ(address->withoutQuery(), "https://example.org/Zo%C3%AB/a%20b.tar.mp3");
  EXPECT_EQ(address->query + address->fragment + address->extension(), "?v=2#end.mp3");
  EXPECT_EQ(Address::Parse("http://example.org?a.b")->extension(), "");
  EXPECT_EQ(Address::Parse("http://example.org/a%20b")->text(), "http://example.org/a%20b");
  for (const char* none : {"", "api/users/", "/api", "http://", "://x"})
    EXPECT_FALSE(Address::Parse(none)) << none;
}

}  // namespace Engine
