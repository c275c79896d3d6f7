#pragma once

#include "minigame/framework/MinigameModule.h"
#include "minigame/framework/spawning/PointGenerator.h"

namespace Tandrel {

/// Where a game's things may stand, and where they come from and run off to. The scene gives both generators
/// their markers or a strategy; the one for the screen measures in shares of it.
class MinigameScreenPoints : public MinigameModule {
 public:
  MinigameScreenPoints() { onScreen->isInViewport = true; }

  Ref<PointGenerator> onScreen = Add<PointGenerator>(), offScreen = Add<PointGenerator>();

  void Generate(int count = -1);
  const std::vector<Vec3>& onScreenPoints() const { return onScreen->points; }
  const std::vector<Vec3>& offScreenPoints() const { return offScreen->points; }
  // These leave the points in the new order.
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
    Vec3 startPoint, endPoint;  ///< Each as deep as its generator.
  };
  std::vector<Quadrant> quadrants;

  /// Within each quadrant in turn.
  Path GetNextPath();
  /// From any quadrant to any.
  Path GetFullRandomPath() const;
  static Path CreatePath(const PointGenerator& start, const PointGenerator& end);

 private:
  int _currentQuadrantIndex = -1;
};

}  // namespace Tandrel
