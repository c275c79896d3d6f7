#pragma once

#include "app-frame/scenes/SceneLoader.h"

namespace Zelmor {

/// Raises one of two events on its first frame, by whether the loader's scene is loaded.
class SceneLoaderAddonBehaviour : public Component {
 public:
  Ref<SceneLoader> sceneLoader;
  Event<> onSceneLoaded, onSceneUnloaded;

 private:
  void OnFirstFrame() override {
    if (sceneLoader->sceneInstance()) {
      onSceneLoaded();
    } else {
      onSceneUnloaded();
    }
  }
};

}  // namespace Zelmor
