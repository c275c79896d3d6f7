#pragma once

#include "engine/data/DateTime.h"
#include "minigame/models/MinigameFlow.h"
#include "minigame/models/MinigameInfo.h"
#include "progress/MinigameStats.h"

namespace Tandrel {

/// Reads how the learner has done in this game before, and reports the run at the exit, or when the app is
/// left at the screens before that. A game that is quit or abandoned reports nothing.
class MinigameSession : public MinigameModule {
 public:
  /// The results of the run so far; a figure for which the scene has no module is 0.
  TandrelBackend::MinigameStats stats() const;

 private:
  void OnEnableModule() override;
  void OnAppPause(bool isPaused) override;
  void OnAppQuit() override { OnAppPause(true); }
  void Load();
  void Report();

  Needs<MinigameFlow> _flow{*this};
  Needs<MinigameInfo> _info{*this};
  std::optional<DateTime> _end;  // of the game, however late it is reported
};

}  // namespace Tandrel
