#pragma once

#include "minigame/framework/MinigameModule.h"

namespace Tandrel {

class Spawner;

/// Spawns a game's obstacles at given points.
class MinigameObstacles : public MinigameModule {
 public:
  Ref<Spawner> spawner;
  int count = 3;  ///< The most obstacles at a time, over all calls of `Spawn`.

  const std::vector<Ref<SceneObject>>& obstacles() const { return _obstacles; }
  void Spawn(const std::vector<Vec3>& points);
  void DespawnAll();

 private:
  std::vector<Ref<SceneObject>> _obstacles;
};

}  // namespace Tandrel
