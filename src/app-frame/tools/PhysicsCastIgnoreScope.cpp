#include "app-frame/tools/PhysicsCastIgnoreScope.h"

#include <ranges>
#include <utility>

#include "engine/physics/Physics.h"

namespace Zelmor {

PhysicsCastIgnoreScope::PhysicsCastIgnoreScope(const std::vector<Ref<SceneObject>>& objects,
                                               bool queriesHitTriggers)
    : _hitTriggersBefore(Physics::queriesHitTriggers()) {
  Physics::queriesHitTriggers(queriesHitTriggers);
  for (const Ref<SceneObject>& object : objects) {
    if (object) _layers.emplace_back(object, std::exchange(object->layer, ignoreRayCastLayer));
  }
}

PhysicsCastIgnoreScope::~PhysicsCastIgnoreScope() {
  Physics::queriesHitTriggers(_hitTriggersBefore);
  for (const auto& [object, layer] : _layers | std::views::reverse) {  // an object may be listed twice
    if (object) object->layer = layer;
  }
}

}  // namespace Zelmor
