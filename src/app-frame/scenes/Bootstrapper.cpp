#include "app-frame/scenes/Bootstrapper.h"

#include "engine/core/App.h"

namespace Zelmor {

static const AtStart bootstrap(AtStart::When::BeforeFirstScene, &Bootstrapper::RunOnAppStart);

void Bootstrapper::RunOnAppStart() {
  if (!Instance().isShouldBootstrap) return;
  for (const Ref<SceneObject>& made : Instance().bootstrapObjects) {
    if (!made) continue;
    Copy(made, App::Current().scenes.persistent().root(),
         [&](SceneObject& copy) { copy.name(made->name()); });
  }
}

}  // namespace Zelmor
