#pragma once

#include "app-frame/scenes/SceneLoader.h"
#include "engine/core/Component.h"

namespace Tandrel {

/// Shows the splash for a moment, then loads the scene for a first launch, a sign-in or a remembered user. A
/// build that must be updated stays here.
class StartingSceneLoader : public Component {
 public:
  Ref<SceneLoader> defaultScene, firstAppLaunchScene;
  /// Is loaded with the remembered session begun, though its token may have been withdrawn.
  Ref<SceneLoader> rememberMeScene;
  bool startLoadSceneTimeOnAwake = true;
  float timeBeforeSceneLoad = 3;

  void LoadStartingScene() { StartRoutine(CheckAndGoOn()); }

 private:
  void OnFirstFrame() override;
  Routine CheckAndGoOn();
};

}  // namespace Tandrel
