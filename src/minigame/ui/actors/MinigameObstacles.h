#pragma once

#include "minigame/framework/MinigameModule.h"

namespace Tandrel {

class Spawner;

/// What is in the way in a game: up to so many things, scattered over given points.
class MinigameObstacles : public MinigameModule {
 public:
  Ref<Spawner> spawner;
  int count = 3;  ///< Those of earlier calls count too.

  const std::vector<Ref<SceneObject>>& obstacles() const { return _obstacles; }
  void Spawn(const std::vector<Vec3>& points);
  void DespawnAll();

 private:
  std::vector<Ref<SceneObject>> _obstacles;
};

}  // namespace Tandrel
