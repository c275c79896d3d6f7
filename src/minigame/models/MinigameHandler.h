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
  /// Leaves a game that runs outside a lesson: for the scene that called `Play`, or else for the dashboard. A
  /// game that was loaded beside another scene only unloads itself.
  void GoBack();

 private:
  void OnEnableModule() override;

  std::string _cameFrom;
};

}  // namespace Tandrel
