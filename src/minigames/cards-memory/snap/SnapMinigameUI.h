#pragma once

#include "minigame/models/MinigameFlow.h"
#include "minigame/ui/MinigameUI.h"

namespace Engine {
class Button;
}

namespace Tandrel::Snap {

/// The screen with the draw button and a snap button for each player. It is hidden during a pause or the
/// help.
class SnapMinigameUI : public MinigameUI {
 public:
  /// For one or two players. Two get a corner each, with the draw button between them.
  explicit SnapMinigameUI(int playerCount);

  Event<> onDrawButtonClicked, onSnapButtonClicked;

  Ref<Button> drawButton() const { return _drawButton; }
  /// The snap buttons that are in use, one for each player.
  std::vector<Ref<Button>> snapButtons() const;
  void EnableSnapButtons(int playerCount);

  /// Opens or closes the screen's canvas group and all its buttons.
  void SetInteractability(bool value);
  void SetDrawButtonInteractability(bool isInteractable);
  void SetSnapButtonInteractability(bool isInteractable);

  void ShowDrawButton();
  void HideDrawButton();
  void ShowSnapButtons();
  void HideSnapButtons();
  /// Makes the buttons that can be pressed swell for a moment.
  void Beckon();

 private:
  void OnEnableModule() override;

  Needs<MinigameFlow> _flow{*this};
  Ref<Button> _drawButton;
  std::vector<Ref<Button>> _snapButtons;
};

}  // namespace Tandrel::Snap
