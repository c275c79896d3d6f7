#pragma once

#include "minigame/models/MinigameFlow.h"
#include "minigame/models/MinigameInfo.h"
#include "minigame/ui/MinigameUI.h"
#include "minigame/ui/screens/MinigameQuickHelpUI.h"

namespace Tandrel {

/// The bar over a running game: pause, the prompt again, help. The last two rest between rounds and while
/// somebody speaks; a game that has no instructions has no help button.
class MinigameHUDUI : public MinigameUI {
 public:
  MinigameHUDUI();

  bool hasPromptButton = true;  ///< Off for a game that asks nothing.

  // A button can be pressed while it's both active and interactable, and is grey otherwise. Only a game
  // changes the first; the bar changes the second too, and the last change holds.
  void SetPauseButtonActive(bool value) { _pause.Set(&HUDButton::isActive, value); }
  void SetPauseButtonInteractable(bool value) { _pause.Set(&HUDButton::isInteractable, value); }
  void SetPromptButtonActive(bool value) { _prompt.Set(&HUDButton::isActive, value); }
  void SetPromptButtonInteractable(bool value) { _prompt.Set(&HUDButton::isInteractable, value); }
  void SetHelpButtonActive(bool value) { _help.Set(&HUDButton::isActive, value); }
  void SetHelpButtonInteractable(bool value) { _help.Set(&HUDButton::isInteractable, value); }

 protected:
  void OnEnableModule() override;
  /// Has the prompt and help buttons follow the rounds and the voices.
  virtual void FollowPrompts();
  virtual void OnPromptClicked();

  Needs<MinigameFlow> flow{*this};

 private:
  struct HUDButton {
    Ref<Button> button;
    bool isActive = true, isInteractable = true;

    void Set(bool HUDButton::* flag, bool value);
  };

  void OnShow() override;
  void MakeWay(bool isInterrupted);
  void Offer(bool value);

  Needs<MinigameInfo> _info{*this};
  Needs<MinigameQuickHelpUI> _quickHelp{*this, Optional};
  HUDButton _pause, _prompt, _help;
  bool _hasMadeWay = false;
};

}  // namespace Tandrel
