#pragma once

#include "foundation/variables/GenericVariable.h"
#include "minigame/framework/MinigameModule.h"

namespace Tandrel::Platformer {
class CameraScroller;
}

namespace Tandrel::RabbitRun {

/// The kinds of land that the coast can lay next.
enum class PlatformIndex { Start, Game, Flat, Carrot, Haystack, Barricade };

/// What the game shares with its tutorial and its scene.
class RabbitRunMinigameData : public MinigameModule {
 public:
  Ref<Platformer::CameraScroller> cameraScroller;  ///< Nothing where the world moves instead.
  Ref<IntVariable> outPlatformIndex;
  bool isOnboarding = false;

  void platformIndex(PlatformIndex value) { outPlatformIndex->value(int(value)); }
};

}  // namespace Tandrel::RabbitRun
