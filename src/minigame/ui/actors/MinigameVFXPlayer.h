#pragma once

#include "minigame/framework/MinigameModule.h"

namespace Engine {
class Particles;
}

namespace Tandrel {

class Spawner;

/// Plays an effect where an answer was right, and despawns it when its particles have gone.
class MinigameVFXPlayer : public MinigameModule {
 public:
  MinigameVFXPlayer();

  Ref<Spawner> correctEventVFX;  ///< The effect's spawner; stars by default.

  /// An effect without particles is never despawned here; the game has to do that.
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
