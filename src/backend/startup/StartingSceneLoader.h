#pragma once

#include "app-frame/scenes/SceneLoader.h"
#include "engine/core/Component.h"

namespace Tandrel {

/// Lets the splash stand for a moment, then goes on to the scene that fits this device, unless the app must
/// be updated first.
class StartingSceneLoader : public Component {
 public:
  Ref<SceneLoader> defaultScene, firstAppLaunchScene;
  Ref<SceneLoader> rememberMeScene;  ///< The session has begun by then, with a token that may have expired.
  bool startLoadSceneTimeOnAwake = true;
  float timeBeforeSceneLoad = 3;

  void LoadStartingScene() { StartRoutine(CheckAndGoOn()); }

 private:
  void OnFirstFrame() override;
  Routine CheckAndGoOn();
};

}  // namespace Tandrel
