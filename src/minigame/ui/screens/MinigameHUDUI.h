#pragma once

#include "minigame/models/MinigameFlow.h"
#include "minigame/models/MinigameInfo.h"
#include "minigame/ui/MinigameUI.h"
#include "minigame/ui/screens/MinigameQuickHelpUI.h"

namespace Tandrel {

/// The buttons over a running game: pause, repeat the prompt, and help. The last two are disabled between
/// rounds and while a voice speaks. A game without instructions has no help button.
class MinigameHUDUI : public MinigameUI {
 public:
  MinigameHUDUI();

  bool hasPromptButton = true;             ///< Turn it off in a game that has no prompts.
  bool hasPromptButtonInTutorial = false;  ///< Most tutorials prompt by themselves.

  /// Does what a press on the prompt button does, as long as that can be pressed.
  void RepeatPrompt();

  // A button can be pressed while it is both active and interactable, and is grey otherwise. Only the game
  // sets `Active`. The HUD also sets `Interactable` by itself, and the last write holds.
  void SetPauseButtonActive(bool value) { _pause.Set(&HUDButton::isActive, value); }
  void SetPauseButtonInteractable(bool value) { _pause.Set(&HUDButton::isInteractable, value); }
  void SetPromptButtonActive(bool value) { _prompt.Set(&HUDButton::isActive, value); }
  void SetPromptButtonInteractable(bool value) { _prompt.Set(&HUDButton::isInteractable, value); }
  void SetHelpButtonActive(bool value) { _help.Set(&HUDButton::isActive, value); }
  void SetHelpButtonInteractable(bool value) { _help.Set(&HUDButton::isInteractable, value); }

 protected:
  void OnEnableModule() override;
  /// Enables and disables the prompt and help buttons as rounds and voices come and go.
  virtual void FollowPrompts();
  virtual void OnPromptClicked();

  Needs<MinigameFlow> flow{*this};

 private:
  struct HUDButton {
    Ref<Button> button;
    bool isActive = true, isInteractable = true;

    void Set(bool HUDButton::* flag, bool value);
    bool isOffered() const { return isActive && isInteractable; }
    void ChangeLook();

   private:
    int _changedIn = 0;  ///< The frame.
    double _changedAt = 0;
  };

  void OnFrame() override;
  void OnShow() override;
  void Offer(bool value);

  Needs<MinigameInfo> _info{*this};
  Needs<MinigameQuickHelpUI> _quickHelp{*this, Optional};
  HUDButton _pause, _prompt, _help;
};

}  // namespace Tandrel
