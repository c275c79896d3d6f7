#include "minigame/framework/spawning/PointGenerator.h"

#include "engine/drawing/View.h"
#include "foundation/collections/ListExtensions.h"

namespace Tandrel {

std::vector<Vec3> Rect2DPointGeneratorStrategy::Generate(const PointGenerator& generator, int count) const {
  Rect area = rawRect;
  if (generator.isInViewport) {
    const Rect shown = View::Current().AreaAt(generator.object().position().z);
    area = {shown.At(rawRect.min), shown.At(rawRect.max)};
  }
  area = area.Moved(generator.object().position().xy());

  std::vector<Vec3> points;
  for (int rejections = 0; int(points.size()) < count && rejections <= maxPointRejectionCount;) {
    const Vec3 drawn = area.At({Random::Value(), Random::Value()});
    if (std::ranges::any_of(points, [&](Vec3 point) { return Length(point - drawn) < pointDistance; })) {
      ++rejections;
    } else {
      points.push_back(drawn);
      rejections = 0;
    }
  }
  return points;
}

void PointGenerator::AddMarkers(const std::vector<Vec3>& places) {
  for (const Vec3 place : places) staticPoints.push_back(At(place).Add("Point"));
}

void PointGenerator::OnFirstFrame() {
  if (isGenerateOnStart) Generate();
}

const std::vector<Vec3>& PointGenerator::Generate(int count) {
  points.clear();
  for (const Ref<SceneObject>& marker : staticPoints) points.push_back(marker->position());
  if (strategy) {
    std::ranges::copy(strategy->Generate(*this, count < 0 ? defaultPointsCount : count),
                      std::back_inserter(points));
  }
  return points;
}

Vec3 PointGenerator::randomPoint() const { return RandomItem(points); }

}  // namespace Tandrel
