#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Tandrel {

class PointGenerator;

/// How a `PointGenerator` makes points beyond those of its markers.
struct PointGeneratorStrategy {
  virtual ~PointGeneratorStrategy() = default;
  virtual std::vector<Vec3> Generate(const PointGenerator& generator, int count) const = 0;
};

/// Scatters points over a rectangle, at least `pointDistance` apart. A crowded rectangle yields fewer points
/// than were asked for.
struct Rect2DPointGeneratorStrategy : PointGeneratorStrategy {
  explicit Rect2DPointGeneratorStrategy(Rect rawRect, float pointDistance = 1)
      : rawRect(rawRect), pointDistance(pointDistance) {}

  Rect rawRect;  ///< Relative to the generator's position.
  float pointDistance;
  int maxPointRejectionCount = 3;  ///< How often a point is drawn again before no more are made.

  std::vector<Vec3> Generate(const PointGenerator& generator, int count) const override;
};

/// Places in the world for things to appear at: those of its markers, then those of its strategy.
///
///   auto nests = scene.Add<PointGenerator>(Rect2DPointGeneratorStrategy({{-8, -3}, {8, 3}}, 2));
///   auto perches = scene.Add<PointGenerator>(std::vector<Vec3>{{-4, 2}, {4, 2}});
class PointGenerator : public Component {
 public:
  PointGenerator() = default;
  explicit PointGenerator(const std::vector<Vec3>& places) { AddMarkers(places); }
  template <std::derived_from<PointGeneratorStrategy> Strategy>
  explicit PointGenerator(Strategy strategy) : strategy(std::make_unique<Strategy>(std::move(strategy))) {}

  std::vector<Ref<SceneObject>> staticPoints;
  std::unique_ptr<PointGeneratorStrategy> strategy;
  bool isInViewport = false;  ///< The strategy measures in shares of the screen, from its lower left corner.
  bool isGenerateOnStart = true;
  int defaultPointsCount = 1;

  std::vector<Vec3> points;  ///< The result of the last `Generate`.

  /// Adds a marker at each of these local positions.
  void AddMarkers(const std::vector<Vec3>& places);
  /// `count` is the number of points asked of the strategy, on top of the markers; a negative one means
  /// `defaultPointsCount`.
  const std::vector<Vec3>& Generate(int count = -1);
  Vec3 randomPoint() const;

 private:
  void OnFirstFrame() override;
};

}  // namespace Tandrel
