#pragma once

#include "app-frame/scenes/SceneLoader.h"
#include "foundation/tools/ScriptableConfigBase.h"
#include "teamplay/rooms/Directory.h"

namespace Tandrel::Multiplayer {

/// A game that a room can play.
struct ActivityInfo {
  std::string id, displayName, thumbnail;
  Ref<SceneLoader> sceneLoader;
};

/// A room names its activity by the place in this list.
class ActivityDirectory : public Directory<std::string, ActivityInfo> {
  std::string KeyProvider(const ActivityInfo& activity) const override { return activity.id; }
};

class TandrelMultiplayer : public ScriptableConfigBase<TandrelMultiplayer> {
 public:
  Ref<ActivityDirectory> directory;

  static Ref<ActivityDirectory> activityDirectory() { return Instance().directory; }
  /// The scenes that a room can be in: the zone and the activities.
  static std::vector<std::string> roomScenes();
};

inline const AssetOf<SceneLoader> teamPlayZoneScene("TeamPlayZone");

}  // namespace Tandrel::Multiplayer
