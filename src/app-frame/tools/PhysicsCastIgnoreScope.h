#pragma once

#include <vector>

#include "engine/core/SceneObject.h"
#include "foundation/Names.h"

namespace Zelmor {

/// Hides objects from physics queries while the scope lasts: a dragged piece, say, from the query for what
/// lies below it.
class PhysicsCastIgnoreScope {
 public:
  PhysicsCastIgnoreScope(const std::vector<Ref<SceneObject>>& objects, bool queriesHitTriggers);
  ~PhysicsCastIgnoreScope();
  PhysicsCastIgnoreScope(const PhysicsCastIgnoreScope&) = delete;

 private:
  std::vector<std::pair<Ref<SceneObject>, int>> _layers;
  const bool _hitTriggersBefore;
};

}  // namespace Zelmor
