#pragma once

#include "minigame/models/MinigameInfo.h"
#include "minigame/ui/screens/MinigameHushUI.h"

namespace Tandrel {

/// The way back into the game, past it or home, and what can be heard. The puffin has a nap meanwhile; it
/// says nothing, since the game's own voice is only held.
class MinigamePauseUI : public MinigameHushUI {
 public:
  MinigamePauseUI() : MinigameHushUI(Pause) {}

  /// Takes the skip button away; a narrative minigame never has one.
  void SetSkipButtonActive(bool value) { _hasSkipButton = value; }

 private:
  void OnEnableModule() override;
  void Build(Hush& hush) override;
  void Skip();

  Needs<MinigameInfo> _info{*this};
  bool _hasSkipButton = true;
};

}  // namespace Tandrel
