#pragma once

#include "minigame/models/MinigameFlow.h"
#include "minigame/models/MinigameInfo.h"
#include "progress/MinigameStats.h"

namespace Tandrel {

/// Reads how the learner has done in this game before, and reports the run at the exit. A game that is quit
/// or abandoned reports nothing.
class MinigameSession : public MinigameModule {
 public:
  /// Of the run so far; zero for what the scene doesn't count.
  TandrelBackend::MinigameStats stats() const;

 private:
  void OnEnableModule() override;
  void Load();
  void Report() const;

  Needs<MinigameFlow> _flow{*this};
  Needs<MinigameInfo> _info{*this};
};

}  // namespace Tandrel
