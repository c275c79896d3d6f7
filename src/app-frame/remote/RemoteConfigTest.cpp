#include "app-frame/remote/RemoteVariable.h"
#include "engine/device/Settings.h"
#include "engine/test/TestApp.h"
#include "engine/test/TestServer.h"

namespace Tandrel {

using RemoteConfigTest = TestApp;

TEST_F(RemoteConfigTest, VariablesFollowWhatWasLastFetched) {
  TestServer server;
  Settings::Set("remote-config-address", server.Address("/config"));
  RemoteConfigFetcher& fetcher = RemoteConfigFetcher::Instance();
  const auto fetch = [&](TestServer::Answer answer) {
    server.Serve("/config/production.json", std::move(answer));
    const Task<> first = fetcher.FetchAsync();
    Await(fetcher.LoadAsync());
    EXPECT_TRUE(first.isDone());
  };
  const auto minutes = MakeAsset<IntRemoteVariable>("Minutes");
  const auto library = MakeAsset<JSONRemoteVariable>("Library");
  minutes->Bind("minutes", 10);
  library->Bind("library", "{}");
  EXPECT_EQ(minutes->value(), 10);
  EXPECT_EQ(minutes->status(), RemoteStatus::Uninitialized);

  fetch({R"({"minutes": 25, "library": {"books": 2}})"});
  EXPECT_EQ(server.requests().size(), 1) << "the second fetch joins the first";
  EXPECT_EQ(minutes->value(), 25);
  EXPECT_EQ(library->value(), R"({"books":2})");

  fetch({R"({"minutes": 30})"});
  EXPECT_EQ(library->value(), R"({"books":2})");
  EXPECT_EQ(library->status(), RemoteStatus::NotFound);

  for (const TestServer::Answer& failure : {TestServer::Answer{"{}", 500}, {"<html>"}, {"[]"}}) {
    fetch(failure);
    EXPECT_EQ(fetcher.configRequestStatus(), ConfigRequestStatus::Failed);
    EXPECT_EQ(minutes->value(), 30);
  }

  const auto ofNextRun = MakeAsset<RemoteConfigFetcher>("Of the next run");
  EXPECT_EQ(ofNextRun->configOrigin(), ConfigOrigin::Cached);
  EXPECT_EQ(ofNextRun->config()["minutes"].integer(), 30);
}

}  // namespace Tandrel
