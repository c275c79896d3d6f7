#pragma once

#include "engine/core/SceneObject.h"
#include "foundation/Names.h"

namespace Mornel {

/// Scene objects to put others under, each known by a path and made when it is first asked for.
struct SceneContainer {
  /// A new one stands at the top of the active scene, and goes with it. Of the path it takes the last name.
  static Ref<SceneObject> GetOrCreate(const std::string& id);
  /// The container of the whole path, below those of its beginnings: "Boats/Idle" stands below "Boats". With
  /// `dontDestroyOnLoad` they outlive all scenes.
  static Ref<SceneObject> Create(const std::string& id, bool dontDestroyOnLoad);
  static void Destroy(const std::string& id) { GetOrCreate(id)->Destroy(); }
};

}  // namespace Mornel
