#pragma once

#include "minigame/models/MinigameFlow.h"
#include "minigame/models/MinigameInfo.h"
#include "minigame/models/MinigameLifecycle.h"

namespace Tandrel {

/// Tells the rules of a builder game when it is the child's turn. The rules ask in each frame, so no order of
/// prompts, praise and pauses can leave the pieces switched off.
class BuilderTurn : public MinigameModule {
 public:
  /// Whether a task is open, nobody speaks, and no prompt, pause or help lies over the game.
  bool isOpen() const;

 private:
  Needs<MinigameInfo> _info{*this};
  Needs<MinigameFlow> _flow{*this};
  Needs<MinigameLifecycle> _lifecycle{*this};
};

}  // namespace Tandrel
