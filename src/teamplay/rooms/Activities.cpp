#include "teamplay/rooms/Activities.h"

namespace Tandrel::Multiplayer {

static const AssetOf<ActivityDirectory> activities("Team Activities", [](ActivityDirectory& directory) {
  directory.list = {{"search", "Star Search", "telescope", AssetOf<SceneLoader>("TeamSearch")}};
});

static const ConfigOf<TandrelMultiplayer> multiplayerConfig([](TandrelMultiplayer& config) {
  config.directory = activities;
});

std::vector<std::string> TandrelMultiplayer::roomScenes() {
  std::vector<std::string> scenes{teamPlayZoneScene->sceneName};
  for (const ActivityInfo& activity : activityDirectory()->list)
    scenes.push_back(activity.sceneLoader->sceneName);
  return scenes;
}

}  // namespace Tandrel::Multiplayer
