#pragma once

#include "app-frame/scenes/LoadingOperator.h"
#include "minigame/models/MinigameFlow.h"

namespace Tandrel {

/// Loads the game's rounds, and the other loadables of `loadingOperator`, before the title screen. What can't
/// be loaded is logged, and the game goes on without it.
class MinigameLoadablesLoader : public MinigameModule {
 public:
  const Ref<LoadingOperator> loadingOperator = Attach<LoadingOperator>();

 private:
  void OnEnableModule() override;
  Routine Load();

  Needs<MinigameFlow> _flow{*this};
};

}  // namespace Tandrel
