#pragma once

#include <vector>

#include "foundation/tools/ScriptableConfigBase.h"

namespace Engine {
class SceneObject;
}

namespace Zelmor {

/// Makes the objects that exist for the whole run, before the first scene.
class Bootstrapper : public ScriptableConfigBase<Bootstrapper> {
 public:
  bool isShouldBootstrap = true;
  std::vector<Ref<SceneObject>> bootstrapObjects;  ///< The templates of those objects.

  static void RunOnAppStart();
};

}  // namespace Zelmor
