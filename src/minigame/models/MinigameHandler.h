#pragma once

#include "minigame/framework/MinigameModule.h"

namespace Tandrel {

/// The ways into and out of a minigame's scene.
class MinigameHandler : public MinigameModule {
 public:
  /// Loads the game in place of the active scene, to which it leads back when it is over.
  static void Play(const std::string& minigameScene);

  void ReloadMinigame();
  void LoadLearnerDashboardScene();
  /// For a game outside a lesson. One that was loaded beside another scene unloads itself; one that nobody
  /// has sent for leads to the dashboard.
  void GoBack();

 private:
  void OnEnableModule() override;

  std::string _cameFrom;
};

}  // namespace Tandrel
