#include "app-frame/scenery/Ways.h"

#include "engine/core/App.h"
#include "engine/core/Scene.h"

namespace Tandrel {

std::function<void()> To(std::string scene) {
  return [scene = std::move(scene)] { App::Current().scenes.Load(scene); };
}

Ref<Button> AddWayBack(Scene& scene, std::string to) {
  const auto back = scene.Add<Screen>()->Named("Back").At(TopLeft).Add<IconButton>("back");
  back->onClicked += To(std::move(to));
  return back;
}

}  // namespace Tandrel
