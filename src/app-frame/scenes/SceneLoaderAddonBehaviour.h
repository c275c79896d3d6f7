#pragma once

#include "app-frame/scenes/SceneLoader.h"

namespace Zelmor {

/// Tells once, as its own scene starts, whether another one is there.
class SceneLoaderAddonBehaviour : public Component {
 public:
  Ref<SceneLoader> sceneLoader;
  Event<> onSceneLoaded, onSceneUnloaded;

 private:
  void OnFirstFrame() override { (sceneLoader->sceneInstance() ? onSceneLoaded : onSceneUnloaded)(); }
};

}  // namespace Zelmor
