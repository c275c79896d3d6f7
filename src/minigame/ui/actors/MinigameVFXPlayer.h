#pragma once

#include "minigame/framework/MinigameModule.h"

namespace Engine {
class Particles;
}

namespace Tandrel {

class Spawner;

/// Bursts an effect where something went right, and gives it back when its particles have gone.
class MinigameVFXPlayer : public MinigameModule {
 public:
  MinigameVFXPlayer();

  Ref<Spawner> correctEventVFX;  ///< Stars, unless the game has something of its own.

  /// An effect without particles stays until the game takes it away.
  Ref<SceneObject> CorrectEvent(Vec3 position);

 private:
  struct Burst {
    Ref<Particles> particles;
    Ref<Spawner> spawner;
  };

  void OnFrame() override;

  std::vector<Burst> _bursts;
};

}  // namespace Tandrel
