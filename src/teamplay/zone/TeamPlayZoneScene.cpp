#include "app-frame/screens/ScreenHandler.h"
#include "teamplay/playtest/DebugDisplays.h"
#include "teamplay/rooms/ConnectionKeeper.h"
#include "teamplay/zone/DashboardController.h"
#include "teamplay/zone/RoomController.h"

namespace Tandrel::Multiplayer {

SCENE(TeamPlayZone) {
  scene.Add<ConnectionKeeper>();
  const auto screens = scene.Add<ScreenHandler>();
  const auto dashboard = screens->Add<DashboardUI>();
  const auto room = screens->Add<RoomUI>();
  const auto selector = screens->Add<ActivitySelectorUI>();
  screens->screensLookup[dashboardScreenKey] = dashboard;
  screens->screensLookup[roomScreenKey] = room;
  screens->screensLookup[activitySelectorScreenKey] = selector;

  scene.Add<DashboardController>(dashboard);
  scene.Add<RoomControllerSwitcher>(room, selector);
  if (IsPlayTesting()) scene.Add<TPZDebugDisplayController>();
}

/// The zone, and the games that are started from it, with their overlays.
SCENE(TeamZonePlayTest) {
  BeginPlayTesting();
  teamPlayZoneScene->LoadScene();
}

}  // namespace Tandrel::Multiplayer
