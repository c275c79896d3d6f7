#pragma once

#include "minigame/models/MinigameFlow.h"
#include "minigame/models/MinigameHandler.h"
#include "minigame/steps/LessonStep.h"

namespace Tandrel {

/// Ties a game to the app around it: it pauses when the child turns to something else, and at its end the
/// lesson goes on, or whatever else had opened it.
class MinigameApplicationController : public MinigameModule {
  void OnEnableModule() override;
  void OnAppPause(bool isPaused) override;
  void OnAppFocus(bool hasFocus) override { OnAppPause(!hasFocus); }
  Routine Exit();
  void Quit();

  Needs<MinigameFlow> _flow{*this};
  Needs<MinigameHandler> _handler{*this};
  Needs<Lessons::LessonStep> _lessonStep{*this};
  bool _hasGameStarted = false;
};

}  // namespace Tandrel
