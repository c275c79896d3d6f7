#include "minigame/ui/actors/MinigameObstacles.h"

#include "minigame/framework/spawning/Spawner.h"

namespace Tandrel {

void MinigameObstacles::Spawn(const std::vector<Vec3>& points) {
  for (const Vec3 point : points) {
    if (int(_obstacles.size()) >= count) return;
    const Ref<SceneObject> obstacle = _obstacles.emplace_back(spawner->Spawn());
    obstacle->SetParent(object());
    obstacle->position(point);
  }
}

void MinigameObstacles::DespawnAll() {
  spawner->DespawnAll();
  _obstacles.clear();
}

}  // namespace Tandrel
