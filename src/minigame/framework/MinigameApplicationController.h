#pragma once

#include "minigame/models/MinigameFlow.h"
#include "minigame/models/MinigameHandler.h"
#include "minigame/steps/LessonStep.h"

namespace Tandrel {

/// Ties a game to the app around it. It pauses the game when the app loses the focus, and a tutorial when
/// nobody has touched the screen for long. At the game's exit it lets the lesson go on or goes back to the
/// scene that opened the game.
class MinigameApplicationController : public MinigameModule {
  void OnEnableModule() override;
  void OnAppPause(bool isPaused) override;
  void OnAppFocus(bool hasFocus) override { OnAppPause(!hasFocus); }
  void OnFrame() override;
  Routine Exit();
  void Quit();

  Needs<MinigameFlow> _flow{*this};
  Needs<MinigameHandler> _handler{*this};
  Needs<Lessons::LessonStep> _lessonStep{*this};
  bool _hasGameStarted = false;
  float _secondsAlone = 0;
};

}  // namespace Tandrel
