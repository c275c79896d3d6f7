#include "app-frame/scenes/SceneLoader.h"

#include "engine/core/App.h"

namespace Zelmor {

static Scenes& scenes() { return App::Current().scenes; }

static SceneOperationHandle Telling(SceneOperationHandle operation, Event<> onComplete) {
  operation->onCompleted += std::move(onComplete);
  return operation;
}

void SceneLoader::OnLoaded() {
  if (sceneName.empty()) sceneName = name();
}

Ref<Scene> SceneLoader::sceneInstance() const { return scenes().Find(sceneName); }

void SceneLoader::ValidateScene() const {
  if (sceneName.empty()) throw SceneLoadException("No scene specified.");
  if (!SceneEntry::Find(sceneName)) {
    throw SceneLoadException("Scene " + sceneName + " is not in the build settings");
  }
}

SceneOperationHandle SceneLoader::LoadScene(Event<> onComplete) {
  ValidateScene();
  return Telling(scenes().Load(sceneName), std::move(onComplete));
}

SceneOperationHandle SceneLoader::LoadSceneAdditive(Event<> onComplete) {
  ValidateScene();
  return Telling(scenes().LoadBeside(sceneName), std::move(onComplete));
}

SceneOperationHandle SceneLoader::UnloadScene(Event<> onComplete) {
  return Telling(scenes().Unload(sceneInstance()), std::move(onComplete));
}

void SceneLoader::SetSceneActive() {
  if (const Ref<Scene> scene = sceneInstance()) scenes().active(scene);
}

}  // namespace Zelmor
