#pragma once

#include "app-frame/scenes/LoadingOperator.h"

namespace Tandrel::Multiplayer {

/// Opens a team game without the zone: connects as a dummy, joins the testers' room "0" and loads the scene,
/// with its overlays.
class MultiplayerGameScenePlayTest : public Component {
 public:
  explicit MultiplayerGameScenePlayTest(std::string scene) : scenePathOnDonePrewarm(std::move(scene)) {}

  std::string scenePathOnDonePrewarm;

 private:
  void OnFirstFrame() override { Prewarm(); }

  void Prewarm();
  void Connect();
  void JoinRoom();
  void LoadGame();

  const Ref<LoadingOperator> _loadingOperator = Attach<LoadingOperator>();
};

}  // namespace Tandrel::Multiplayer
