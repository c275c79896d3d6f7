#pragma once

#include "minigame/framework/MinigameModule.h"
#include "minigame/framework/spawning/PointGenerator.h"

namespace Tandrel {

/// The points where a game's things may stand, and those off screen where they come from and run off to. The
/// scene gives both generators markers or a strategy; `onScreen`'s strategy measures in shares of the screen.
class MinigameScreenPoints : public MinigameModule {
 public:
  MinigameScreenPoints() { onScreen->isInViewport = true; }

  Ref<PointGenerator> onScreen = Add<PointGenerator>(), offScreen = Add<PointGenerator>();

  void Generate(int count = -1);
  const std::vector<Vec3>& onScreenPoints() const { return onScreen->points; }
  const std::vector<Vec3>& offScreenPoints() const { return offScreen->points; }
  // These shuffle the points in place, so the two getters above return the new order too.
  const std::vector<Vec3>& shuffledOnScreenPoints();
  const std::vector<Vec3>& shuffledOffScreenPoints();
};

/// Ways across the screen for things that fly past.
class MinigameQuadrantPoints : public MinigameModule {
 public:
  struct Quadrant {
    Ref<PointGenerator> startPointGenerator, endPointGenerator;
  };
  struct Path {
    Vec3 startPoint, endPoint;  ///< Each has the z of its generator.
  };
  std::vector<Quadrant> quadrants;

  /// A path within one quadrant; the quadrants take turns.
  Path GetNextPath();
  /// A path from a random quadrant's start to a random quadrant's end.
  Path GetFullRandomPath() const;
  static Path CreatePath(const PointGenerator& start, const PointGenerator& end);

 private:
  int _currentQuadrantIndex = -1;
};

}  // namespace Tandrel
