#pragma once

#include "engine/ui/HoldButton.h"
#include "minigame/models/MinigameFlow.h"
#include "minigame/ui/input/MinigamePlayer.h"
#include "minigames/runners-builders/letterquest/LetterQuestPlayer.h"

namespace Tandrel::LetterQuest {

/// A child at the device, and that child's hero.
class LetterQuestPlayerData : public MinigamePlayerData {
 public:
  Ref<LetterQuestPlayer> playerInstance;
};

/// One player's seat, for a scene that is played with buttons in place of the tongue. The scene lays the
/// controls out, and decides what they do.
class LetterQuestPlayerInputUI : public Component {
 public:
  Ref<HoldButton> jumpLeftButton, jumpRightButton;
  Ref<Button> confirmLeftButton, confirmRightButton;  ///< The left one counts while it is active.
  std::vector<Ref<SceneObject>> holdImages, leftTouchArrows, rightTouchArrows;

  /// Of the arrow under the finger, among those of its side; -1 for none.
  int GetTouchArrowIndex() const;
  void SetHoldFill(float amount);
  void SetSelectButtonInteraction(bool isInteractable);
};

/// Opens a seat for each player when the game starts, and has it follow that player's hero.
class LetterQuestInputUI : public MinigameModule {
 public:
  std::vector<Ref<LetterQuestPlayerInputUI>> playerInputs;

 private:
  void OnEnableModule() override;
  void OnLateFrame() override;
  void OpenSeats();

  Needs<MinigameFlow> _flow{*this};
  Needs<MinigamePlayer> _players{*this};
};

}  // namespace Tandrel::LetterQuest
