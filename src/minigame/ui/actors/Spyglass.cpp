#include "minigame/ui/actors/Spyglass.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

namespace Tandrel {

void Spyglass::Find(Vec3 searchPoint) {
  SpyglassHit found{searchPoint, {}};
  for (const Ref<Collider>& collider : Physics::OverlapCircle(searchPoint.xy(), searchRadius)) {
    found.hits.push_back(collider->object());
  }
  onTargetSearch(found);
}

void Spyglass::Find3D(Vec3 searchPoint, const std::vector<RayHit3D>& hits) {
  SpyglassHit found{searchPoint, {}};
  for (const RayHit3D& hit : hits) {
    if (hit) found.hits.push_back(hit.collider->object());
  }
  onTargetSearch(found);
}

}  // namespace Tandrel
