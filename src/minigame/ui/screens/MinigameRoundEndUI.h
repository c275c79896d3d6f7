#pragma once

#include "engine/ui/Button.h"
#include "minigame/models/MinigameFlow.h"
#include "minigame/ui/MinigameUI.h"

namespace Tandrel {

/// Lets the child look at a finished round for as long as they like. A game that wants this adds it.
class MinigameRoundEndUI : public MinigameUI {
 public:
  MinigameRoundEndUI();

  const Ref<Button> nextButton;

 private:
  void OnEnableModule() override;

  Needs<MinigameFlow> _flow{*this};
};

}  // namespace Tandrel
