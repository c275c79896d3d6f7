#include "engine/core/App.h"
#include "engine/ui/Button.h"
#include "teamplay/games/CustomAxisSorter.h"
#include "teamplay/playtest/DebugDisplays.h"
#include "teamplay/playtest/GameLauncher.h"
#include "teamplay/rooms/ConnectionKeeper.h"
#include "teamplay/search/SearchSky.h"
#include "teamplay/search/StarFriend.h"

namespace Tandrel::Multiplayer {

TEMPLATE(teamSearchTarget, StarFriend& target) {
  target.Attach<NetworkView>();
  target.Attach<NetworkTargetMarker>();
  target.Attach<CustomAxisSorter>()->offset = 500;
}

static const AssetOf<NetworkSpawner> searchSpawner("Team Search Spawner", [](NetworkSpawner& spawner) {
  spawner.templates = {teamSearchTarget};
});

// No friend comes twice in a game.
static const AssetOf<HistoryQueueSelectionBuilder> searchOrder("Team Search Order",
                                                               [](auto& order) { order.usedQueueSize = 25; });

SCENE(TeamSearch) {
  scene.Add<ConnectionKeeper>();
  if (!roomService().inRoom()) return void(scene.Add<MultiplayerGameScenePlayTest>("TeamSearch"));

  const auto game = scene.Add<MinigameBehaviour>();
  game->Add<NetworkTemplates>(searchSpawner->templates);
  game->Add<NetworkGameFlow>(SearchMultiplayerController::phases);
  game->Add<MultiplayerGameFlowController>();

  const auto rounds = game->Add<NetworkCharacterGameContentRepository>();
  rounds->decoyPerRound = 4;
  rounds->semirandomSelector = {searchOrder, AssetOf<RuntimeCacheStorage>("Team Search Picks")};

  // On every shape of screen these keep clear of each other, the moon, the bat and the buttons.
  const auto sky = game->Add<PointGenerator>(std::vector<Vec3>{
      {-3.9f, .2f}, {-2.7f, 3.5f}, {-.4f, 1.3f}, {1.9f, 3.7f}, {2.9f, -.2f}, {5.1f, 2.4f}, {7.4f, -.1f}});
  const auto beyond = game->Add<PointGenerator>(std::vector<Vec3>{{-15, 2}, {0, 10}, {15, 2}});
  game->Add<NetworkScreenPositionPoints>(sky, beyond);
  game->Add<NetworkTargets>(searchSpawner);
  game->Add<NetworkTargetsRequestProcessor>();
  game->Add<SearchMultiplayerController>();
  const auto view = game->Add<SearchSky>();

  const auto screen = scene.Add<Screen>();
  screen->Named("Back").At(TopLeft).Add<IconButton>("back")->onClicked += &ConnectionKeeper::ReturnToZone;
  screen->At(TopRight).Add<IconButton>("speaker")->onClicked += {view, &SearchSky::Prompt};
  if (!IsPlayTesting()) return;
  game->Add<DebugDisplayController>();
  game->Add<SearchDebugController>();
}

}  // namespace Tandrel::Multiplayer
