#pragma once

#include <map>

#include "engine/physics/Physics3D.h"
#include "minigame/framework/MinigameModule.h"
#include "minigame/ui/input/InputOrientation.h"

namespace Tandrel {

struct SpyglassHit {
  Vec3 searchPoint;
  std::vector<Ref<SceneObject>> hits;  ///< An object comes once for each of its colliders.
};

/// Tells what lies at a point, also when that is nothing.
class Spyglass : public Component {
 public:
  float searchRadius = .5f;

  Event<const SpyglassHit&> onTargetSearch;

  void Find(Vec3 searchPoint);
  /// Tells of what a sweep through space has met.
  void Find3D(Vec3 searchPoint, const std::vector<RayHit3D>& hits);
};

/// Lets modules find the spyglass on its object.
using MinigameSpyglass = MinigameModelAdapter<Spyglass>;

/// A spyglass for each hand.
class MinigameSpyglasses : public MinigameModule {
 public:
  std::map<InputOrientation, Ref<Spyglass>> orientationLookup;
};

}  // namespace Tandrel
