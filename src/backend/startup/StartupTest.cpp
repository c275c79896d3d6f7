#include "app-frame/windows/InfoModalWindow.h"
#include "backend/startup/AppVersion.h"
#include "backend/startup/ForceUpdateBlocker.h"
#include "backend/startup/InternetReachability.h"
#include "backend/startup/StartingSceneLoader.h"
#include "backend/test/BackEndTest.h"
#include "engine/device/Settings.h"
#include "foundation/json/JSONUtility.h"

namespace Tandrel {
namespace {

using namespace AccountVariables;

SCENE(StartsFirst) {}
SCENE(StartsSignedOut) {}
SCENE(StartsRemembered) {}

class Startup : public BackEndTest {
 protected:
  /// The scene that the splash gives way to.
  std::string Start() {
    Play([](Scene& scene) {
      const auto loader = scene.Add<StartingSceneLoader>();
      loader->firstAppLaunchScene = AssetOf<SceneLoader>("StartsFirst");
      loader->defaultScene = AssetOf<SceneLoader>("StartsSignedOut");
      loader->rememberMeScene = AssetOf<SceneLoader>("StartsRemembered");
    });
    Run(2.9f);
    EXPECT_TRUE(FindAny<StartingSceneLoader>());
    Run(.2f);
    backEnd.Settle();
    return app.scenes.loaded().front()->name();
  }

  void Demand(const std::string& json) { WriteFile(backEnd.folder.path + "/force-update.json", json); }
};

TEST_F(Startup, GoesOnToTheSceneThatFits) {
  const struct {
    bool isFirst, remembers;
    int user;
    std::string token, scene;
  } cases[] = {{true, true, 7, "abc", "StartsFirst"},
               {false, false, 7, "abc", "StartsSignedOut"},
               {false, true, 0, "abc", "StartsSignedOut"},
               {false, true, 7, "  ", "StartsSignedOut"},
               {false, true, 7, "abc", "StartsRemembered"}};
  for (const auto& [isFirst, remembers, user, token, scene] : cases) {
    firstAppLaunch->SetValue(isFirst);
    rememberMe->SetValue(remembers);
    userId->SetValue(user);
    authToken->SetValue(token);
    EXPECT_EQ(Start(), scene);
    EXPECT_EQ(LMSManager::authToken(), scene == "StartsRemembered" ? token : "");
  }
}

TEST_F(Startup, OnlyAClearAnswerBlocksABuild) {
  const char* newerAndroid =
      R"({"minimumSupportedUniversalBuildNumberAndroid": 18, "minimumSupportedUniversalBuildNumberiOS": 17})";
  const struct {
    const char *platform, *file;
    bool isBlocked;
  } cases[] = {{"Android", newerAndroid, true},
               {"IOS", newerAndroid, false},
               {"Desktop", newerAndroid, false},
               {"Android", "{}", false},
               {"Android", "<html>Please log in to the hotel's network", false},
               {"IOS", R"({"MinimumSupportedUniversalBuildNumberIOS": 18})", true}};
  for (const auto& [platform, file, isBlocked] : cases) {
    Settings::Set("platform", platform);
    Demand(file);
    EXPECT_EQ(Await(ForceUpdateBlocker::CheckIfForceUpdateNeeded()), isBlocked) << platform << file;
  }
  EXPECT_EQ(Start(), "Test");
  EXPECT_TRUE(FindAny<InfoModalWindow>());

  backEnd.Stop();
  EXPECT_EQ(Start(), "StartsFirst");
}

TEST_F(Startup, ReachabilityTellsOnceOfEachLossAndReturn) {
  InternetReachability& reachability = InternetReachability::Instance();
  std::string told;
  const auto listener = app.scenes.persistent().Add<InternetReachabilityEventListener>();
  listener->onNetworkError += {listener, [&] { told += "lost "; }};
  listener->onErrorResolved += {listener, [&] { told += "back "; }};
  reachability.onErrorTransient +=
      {listener, [&](const WebRequestError& e) { told += e.errorResponse + " "; }};
  const auto attach = [&](const char* network) {
    Settings::Set("network", network);
    Run(1.1f);
    backEnd.Settle();
  };

  InternetReachability::Initialize();
  attach("LocalNetwork");
  EXPECT_TRUE(reachability.isReachable());
  attach("NotReachable");
  attach("CarrierData");
  backEnd.Stop();
  EXPECT_FALSE(Await(reachability.CheckAsync()));
  EXPECT_FALSE(Await(reachability.CheckAsync()));
  EXPECT_EQ(told, "lost Device is not connected to the internet. back lost ");
}

TEST_F(Startup, VersionsAreNumbersAndCarryThePlatformsBuildCode) {
  EXPECT_GT(SemanticVersioning::Parse("1.10.0"), SemanticVersioning::Parse("1.9.7.4"));
  EXPECT_FALSE(SemanticVersioning::TryParse("1.2.3.4"));
  EXPECT_THROW(SemanticVersioning::Parse("1.2"), FormatError);
  const JSONNode written = JSONUtility::ToJSON(SemanticVersioning::Parse("1.2.3"));
  EXPECT_EQ(written.text(), "1.2.3");
  EXPECT_EQ(JSONUtility::Extract<SemanticVersioning>(written), SemanticVersioning::Parse("1.2.3"));

  AppVersionConfig& config = *ConfigOf<AppVersionConfig>();
  std::string told;
  config.bundleVersion.onSet += [&] { told += "set "; };
  config.bundleVersion.onIncrement += [&] { told += "raised "; };
  config.androidBuildCode.onValueChange += [&] { told += "built"; };
  config.bundleVersion.Set(2, 2, 7);
  config.bundleVersion.IncrementMinor();
  config.androidBuildCode.Set(45);
  EXPECT_EQ(told, "set raised built");
  EXPECT_EQ(AppVersionConfig::GetAppVersion(), "2.3.0");
  Settings::Set("platform", "Android");
  EXPECT_EQ(AppVersionConfig::GetAppVersion(), "2.3.0.45");
}

}  // namespace
}  // namespace Tandrel
