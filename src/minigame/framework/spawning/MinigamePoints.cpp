#include "minigame/framework/spawning/MinigamePoints.h"

#include "foundation/collections/ListExtensions.h"

namespace Tandrel {

void MinigameScreenPoints::Generate(int count) {
  onScreen->Generate(count);
  offScreen->Generate(count);
}

const std::vector<Vec3>& MinigameScreenPoints::shuffledOnScreenPoints() {
  Random::Shuffle(onScreen->points);
  return onScreen->points;
}

const std::vector<Vec3>& MinigameScreenPoints::shuffledOffScreenPoints() {
  Random::Shuffle(offScreen->points);
  return offScreen->points;
}

MinigameQuadrantPoints::Path MinigameQuadrantPoints::GetNextPath() {
  RequireItems(quadrants, "next");
  _currentQuadrantIndex = (_currentQuadrantIndex + 1) % int(quadrants.size());
  const auto& [start, end] = quadrants[_currentQuadrantIndex];
  return CreatePath(*start, *end);
}

MinigameQuadrantPoints::Path MinigameQuadrantPoints::GetFullRandomPath() const {
  const PointGenerator& start = *RandomItem(quadrants).startPointGenerator;
  return CreatePath(start, *RandomItem(quadrants).endPointGenerator);
}

MinigameQuadrantPoints::Path MinigameQuadrantPoints::CreatePath(const PointGenerator& start,
                                                                const PointGenerator& end) {
  return {{start.randomPoint().xy(), start.object().position().z},
          {end.randomPoint().xy(), end.object().position().z}};
}

}  // namespace Tandrel
