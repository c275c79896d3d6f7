#pragma once

#include "engine/core/App.h"
#include "foundation/variables/GenericCustomVariable.h"

namespace Zelmor {

/// The name of the active scene, for an event's parameter.
class SceneNameVariable : public StringCustomVariable {
 public:
  std::string GetValue() override {
    const Ref<Scene> scene = App::Current().scenes.active();
    return scene ? scene->name() : "";
  }
};

inline const AssetOf<SceneNameVariable> activeSceneName("Active scene name");

}  // namespace Zelmor
