#pragma once

#include <map>

#include "engine/physics/Physics3D.h"
#include "minigame/framework/MinigameModule.h"
#include "minigame/ui/input/InputOrientation.h"

namespace Tandrel {

struct SpyglassHit {
  Vec3 searchPoint;
  std::vector<Ref<SceneObject>> hits;  ///< An object is listed once for each of its colliders.
};

/// Raises `onTargetSearch` with the objects at a point, also when there are none.
class Spyglass : public Component {
 public:
  float searchRadius = .5f;

  Event<const SpyglassHit&> onTargetSearch;

  void Find(Vec3 searchPoint);
  /// Reports the objects that the caller's 3D cast has hit.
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
