#pragma once

#include "minigame/models/MinigameInfo.h"
#include "minigame/ui/screens/MinigameHushUI.h"

namespace Tandrel {

/// The pause screen: go on, skip the game, quit, and switches for music and effects. It says nothing, since
/// the game's own voice is only paused.
class MinigamePauseUI : public MinigameHushUI {
 public:
  MinigamePauseUI() : MinigameHushUI(Pause) {}

  /// With false, the screen has no skip button. A narrative minigame never has one.
  void SetSkipButtonActive(bool value) { _hasSkipButton = value; }

 private:
  void OnEnableModule() override;
  void Build(Hush& hush) override;
  void Skip();

  Needs<MinigameInfo> _info{*this};
  bool _hasSkipButton = true;
};

}  // namespace Tandrel
