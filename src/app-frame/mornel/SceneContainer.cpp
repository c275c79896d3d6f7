#include "app-frame/mornel/SceneContainer.h"

#include <map>

#include "engine/core/App.h"

namespace Mornel {

namespace {

struct Containers {
  std::map<std::string, Ref<SceneObject>> byPath;
};

}  // namespace

Ref<SceneObject> SceneContainer::GetOrCreate(const std::string& id) {
  Ref<SceneObject>& container = RunState<Containers>().byPath[id];
  if (!container || container->isDestroyed()) {
    Scenes& scenes = App::Current().scenes;
    Scene& scene = scenes.active() ? *scenes.active() : scenes.persistent();
    container = scene.Add(id.substr(id.rfind('/') + 1));
  }
  return container;
}

Ref<SceneObject> SceneContainer::Create(const std::string& id, bool dontDestroyOnLoad) {
  const size_t end = id.rfind('/');
  const Ref<SceneObject> above =
      end == std::string::npos ? nullptr : Create(id.substr(0, end), dontDestroyOnLoad);
  const Ref<SceneObject> container = GetOrCreate(id);
  if (above) {
    container->SetParent(*above);
  } else if (dontDestroyOnLoad) {
    KeepAcrossScenes(*container);
  }
  return container;
}

}  // namespace Mornel
