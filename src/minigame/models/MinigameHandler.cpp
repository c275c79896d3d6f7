#include "minigame/models/MinigameHandler.h"

#include "engine/core/App.h"

namespace Tandrel {

namespace {

/// Carries the name of the scene that called `Play` over to the game that is being loaded.
struct WayBack {
  std::string scene;
};

Scenes& scenes() { return App::Current().scenes; }

}  // namespace

void MinigameHandler::Play(const std::string& minigameScene) {
  RunState<WayBack>().scene = scenes().active()->name();
  scenes().Load(minigameScene);
}

void MinigameHandler::OnEnableModule() { _cameFrom = std::exchange(RunState<WayBack>().scene, {}); }

void MinigameHandler::ReloadMinigame() {
  RunState<WayBack>().scene = _cameFrom;
  scenes().Load(scene().name());
}

void MinigameHandler::LoadLearnerDashboardScene() { scenes().Load("ShipDashboard"); }

void MinigameHandler::GoBack() {
  if (scenes().hasSeveral()) {
    scenes().Unload(scene());
  } else if (_cameFrom.empty()) {
    LoadLearnerDashboardScene();
  } else {
    scenes().Load(_cameFrom);
  }
}

}  // namespace Tandrel
