#include <filesystem>

#include "engine/data/Format.h"
#include "engine/device/Content.h"
#include "engine/device/Files.h"
#include "engine/sound/AudioClip.h"
#include "engine/test/TestApp.h"
#include "engine/test/TestServer.h"
#include "foundation/web/APIRequest.h"
#include "foundation/web/GenericJSONRemoteAsset.h"

namespace Zelmor {

struct Message : IJSONSerializable {
  JSONNode ToJSON() const override { return JSONNode::Object().Set("text", "é"); }
};

TEST(WebRequestBuilder, BuildsAddresses) {
  GetWebRequestBuilder builder;
  builder.SetRequestURL("http://example.org/a?old=1");
  EXPECT_THROW(builder.SetRequestURL("api/users/"), ArgumentError);
  EXPECT_EQ(builder.BuildUri(), "http://example.org/a?old=1");
  builder.AddQueryParameter("b", "1");
  builder.AddQueryParameter("a", "x y");
  builder.AddQueryParameter("B", "a&b=é");
  EXPECT_EQ(builder.BuildUri(), "http://example.org/a?b=1&b=a%26b%3D%C3%A9&a=x+y");
  builder.SetRequestURL("http://example.org/a", true);
  EXPECT_EQ(builder.BuildUri().find("http://example.org/a/?b=1"), 0u);
}

TEST(WebRequestBuilder, BuildsRequests) {
  PostWebRequestBuilder builder;
  builder.SetRequestURL("http://example.org/");
  builder.SetRequestBody(Message());
  builder.AddHeader("X", "1");
  builder.AddHeader("x", "2");
  const WebRequest request = APIRequestWithAuthHeader(builder, "Token 7").BuildWebRequest();
  EXPECT_EQ(request.method, "POST");
  EXPECT_EQ(request.body, R"({"text":"é"})");
  EXPECT_EQ(request.timeOut, 10);
  const std::vector<std::pair<std::string, std::string>> headers = {
      {"Content-Type", "application/json"}, {"X", "1,2"}, {"Authorization", "Token 7"}};
  EXPECT_EQ(request.headers, headers);
}

class FoundationWebTest : public TestApp {
 protected:
  std::string Cached(const std::string& path) {
    return Await(RemoteAsset::LoadFromCacheOrDownloadText(server.Address(path)));
  }
  /// How often the file itself was fetched, not its hash.
  long Fetches(const std::string& path) {
    return std::ranges::count_if(server.requests(), [&](const std::string& request) {
      return request.starts_with("GET " + path + " ") || request.starts_with("GET " + path + "?");
    });
  }

  TestServer server;
};

TEST_F(FoundationWebTest, SendsHeadersAsTheyAreGiven) {
  PostWebRequestBuilder builder;
  builder.SetRequestURL(server.Address("/"));
  builder.AddHeader("content-type", "text/plain");
  builder.AddHeader("Empty", "");
  Await(Web::Send(builder.BuildWebRequest()));
  const std::string sent = server.requests().at(0);
  EXPECT_NE(sent.find("content-type: text/plain\r\nEmpty:\r\n"), std::string::npos) << sent;
  EXPECT_EQ(sent.find("json"), std::string::npos);

  builder.AddHeader("Name", "Ann\r\nRole: teacher");
  EXPECT_THROW(Web::Send(builder.BuildWebRequest()), ArgumentError);
}

TEST_F(FoundationWebTest, TellsWhatACallCameTo) {
  server.Serve("/number", {.body = "7"});
  server.Serve("/wrong", {.body = "seven"});
  server.Serve("/refused", {.body = "too short", .status = 400});
  const auto call = [&](const std::string& address) {
    GetWebRequestBuilder builder;
    builder.SetRequestURL(address);
    return Await(Call<int>(APIRequest(builder),
                           [](const std::string& body) { return JSONNode::Parse(body).integer(); }));
  };
  EXPECT_EQ(call(server.Address("/number")).value, 7);
  EXPECT_EQ(call(server.Address("/refused")).error->ToString(), "ServerError : too short");
  EXPECT_EQ(call(server.Address("/wrong")).error->errorType, WebRequestError::ErrorType::ExceptionError);
  EXPECT_EQ(call("http://127.0.0.1:1/").error->errorType, WebRequestError::ErrorType::NetworkError);
}

TEST_F(FoundationWebTest, FetchesACopyOnlyWhenItsHashChanged) {
  server.Serve("/a/story.txt", {.body = "one"});
  server.Serve("/a/story.hash", {.body = "1"});
  EXPECT_EQ(Cached("/a/story.txt?v=1"), "one");
  server.Serve("/a/story.txt", {.body = "two"});
  EXPECT_EQ(Cached("/a/story.txt?v=2"), "one");
  EXPECT_EQ(Fetches("/a/story.txt"), 1);

  server.Serve("/a/story.hash", {.body = "1\n"});
  EXPECT_EQ(Cached("/a/story.txt"), "two");

  server.Serve("/a/story.hash", {.status = 500});
  server.Serve("/a/story.txt", {.status = 500});
  EXPECT_EQ(Cached("/a/story.txt"), "two");
}

TEST_F(FoundationWebTest, KeepsCopiesOfRecordingsAndPicturesToo) {
  for (const char* hash : {"/tap.hash", "/boat.hash"}) server.Serve(hash, {.body = "1"});
  server.Serve("/tap.ogg", {.body = ReadFile(ContentFile("effects/applause.ogg"))});
  server.Serve("/boat.png", {.body = ReadFile(ContentFile("letters.png"))});
  for (int i = 0; i < 2; ++i) {
    const auto clip = Await(RemoteAsset::LoadFromCacheOrDownloadAudioClip(server.Address("/tap.ogg")));
    EXPECT_GT(clip->length(), 1);
    EXPECT_TRUE(Await(RemoteAsset::LoadFromCacheOrDownloadTexture(server.Address("/boat.png"))));
  }
  EXPECT_EQ(Fetches("/tap.ogg") + Fetches("/boat.png"), 2);
}

TEST_F(FoundationWebTest, NeverKeepsHalfACopy) {
  server.Serve("/story.hash", {.body = "1"});
  server.Serve("/story", {.body = "half a story", .breaksOff = true});
  EXPECT_THROW(Cached("/story"), RemoteAssetLoadingException);
  server.Serve("/story", {.body = "a story"});
  EXPECT_EQ(Cached("/story"), "a story");

  // A cached copy that was deleted is fetched again, though its hash file is still there.
  for (const auto& file : std::filesystem::directory_iterator(DataFolder::path() + "/RemoteAssets")) {
    if (file.path().extension() != ".hash") std::filesystem::remove(file);
  }
  EXPECT_EQ(Cached("/story"), "a story");
}

TEST_F(FoundationWebTest, KeepsCopiesInTheirFolder) {
  const std::string path = "/x.%2F..%2F..%2Fescaped";
  server.Serve(path, {.body = "x"});
  server.Serve("/hash", {.body = "1"});
  Await(RemoteAsset::LoadFromCacheOrDownloadText(server.Address(path), server.Address("/hash")));
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(DataFolder::path()), {}), 1);
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(DataFolder::path() + "/RemoteAssets"), {}), 2);
}

TEST_F(FoundationWebTest, NamesWhatFailedButNotItsQuery) {
  try {
    Await(RemoteAsset::DownloadAudioClip(server.Address("/none.mp3?signature=secret")));
    FAIL();
  } catch (const RemoteAssetLoadingException& error) {
    EXPECT_EQ(error.what(),
              "Failed downloading audio clip with message: HTTP status 404\n" + server.Address("/none.mp3"));
  }
  server.Serve("/text.mp3", {.body = "no sound"});
  EXPECT_THROW(Await(RemoteAsset::DownloadAudioClip(server.Address("/text.mp3"))),
               RemoteAssetLoadingException);
  // A picture whose header claims a width and height of 30,000 pixels.
  server.Serve(
      "/big.png",
      {.body = std::string("\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\0u0\0\0u0\b\6\0\0\0f'\xf8\xba\0\0\0\0IDAT", 41)});
  EXPECT_THROW(Await(RemoteAsset::DownloadTexture(server.Address("/big.png"))), RemoteAssetLoadingException);
}

struct Store : Asset, IUrlSigner {
  explicit Store(TestServer& server) : server(server) {}
  bool IsValid() const override { return true; }
  Task<std::string> SignUrlAsync(std::string objectName, TimeSpan duration) override {
    co_return server.Address("/" + objectName + Format("?days={0}", duration.days()));
  }
  TestServer& server;
};

struct WordCount : Tandrel::GenericJSONRemoteAsset<int> {
  std::string description() const override { return "Words"; }
  std::string fileName() const override { return "words"; }
  int Read(const JSONNode& json) const override { return json["count"].integer(); }
};

TEST_F(FoundationWebTest, LoadsJSONFromAStoreOnce) {
  const Ref<WordCount> words = MakeAsset<WordCount>("Words");
  Await(words->LoadAsync());
  EXPECT_FALSE(words->hasLoaded());

  words->signer = MakeAsset<Store>("Store", server);
  EXPECT_THROW(Await(words->LoadAsync()), RemoteAssetLoadingException);
  server.Serve("/words.json", {.body = R"({"count":3})"});
  const Task<> first = words->LoadAsync(), second = words->LoadAsync();
  Await(first);
  Await(second);
  Await(words->LoadAsync());
  EXPECT_EQ(words->value(), 3);
  EXPECT_EQ(server.requests().size(), 2u);
  EXPECT_EQ(server.requests()[1].find("GET /words.json?days=1 "), 0u);
}

}  // namespace Zelmor
