#pragma once

#include "engine/core/Template.h"
#include "foundation/Names.h"

namespace Tandrel::Platformer {

/// Leaves something behind where its object is destroyed or switched off, unless the whole scene is going.
class PlatformerSpawnOnDestroy : public Component {
 public:
  Ref<SceneObject> objectToSpawn;

 private:
  void OnDisabled() override {
    if (scene().isLeaving()) return;
    Copy(objectToSpawn, scene().root(), [this](SceneObject& copy) {
      copy.position(object().position());
      copy.rotation({});
    });
  }
};

}  // namespace Tandrel::Platformer
