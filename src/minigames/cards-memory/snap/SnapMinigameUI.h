#pragma once

#include "minigame/models/MinigameFlow.h"
#include "minigame/ui/MinigameUI.h"

namespace Engine {
class Button;
}

namespace Tandrel::Snap {

/// The button that draws a card, and a hand to slap with for each player. It comes and goes with the flow.
class SnapMinigameUI : public MinigameUI {
 public:
  /// For one or two players. Two get a corner each, with the draw button between them.
  explicit SnapMinigameUI(int playerCount);

  Event<> onDrawButtonClicked, onSnapButtonClicked;

  Ref<Button> drawButton() const { return _drawButton; }
  /// Of those who play.
  std::vector<Ref<Button>> snapButtons() const;
  void EnableSnapButtons(int playerCount);

  /// Of the whole screen and all on it.
  void SetInteractability(bool value);
  void SetDrawButtonInteractability(bool isInteractable);
  void SetSnapButtonInteractability(bool isInteractable);

  void ShowDrawButton();
  void HideDrawButton();
  void ShowSnapButtons();
  void HideSnapButtons();
  /// The buttons that can be pressed swell for a moment.
  void Beckon();

 private:
  void OnEnableModule() override;
  void MakeWay(bool isInterrupted);

  Needs<MinigameFlow> _flow{*this};
  Ref<Button> _drawButton;
  std::vector<Ref<Button>> _snapButtons;
  bool _hasMadeWay = false;
};

}  // namespace Tandrel::Snap
