#include "minigames/runners-builders/platformer/LayerSwitcher.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "foundation/collections/ListExtensions.h"

namespace Tandrel::Platformer {

LayerSwitcher::LayerSwitcher(std::vector<std::string> names) : layerNamesPriority(std::move(names)) {
  for (const std::string& name : layerNamesPriority) layerMask |= LayersNamed({name});
}

LayerMask LayerSwitcher::GetCurrentLayer(float velocityY) {
  constexpr int mostHits = 5;
  const Vec2 feet = Get<BoxCollider>()->bounds().At({.5f, 0});
  const auto hits = Physics::RayCastAll(feet, {0, -1}, std::abs(velocityY) + skinWidth, layerMask, mostHits);
  if (hits.empty()) return GetBaseLayer();
  for (const RayHit& hit : hits) {
    const std::string& name = LayerName(hit.collider->object().layer);
    _currentLayerName = _currentLayerName.empty() ? name : GetLayerPriority(_currentLayerName, name);
  }
  SetLayer(_currentLayerName);
  return collisionMask;
}

LayerMask LayerSwitcher::GetBaseLayer() {
  SetLayer(First(layerNamesPriority));
  return collisionMask;
}

std::string LayerSwitcher::GetLayerPriority(const std::string& layer1Name,
                                            const std::string& layer2Name) const {
  const auto place = [this](const std::string& name) { return std::ranges::find(layerNamesPriority, name); };
  return place(layer1Name) < place(layer2Name) ? layer1Name : layer2Name;
}

}  // namespace Tandrel::Platformer
