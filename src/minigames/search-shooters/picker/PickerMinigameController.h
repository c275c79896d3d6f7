#pragma once

#include "minigame/framework/FlowController.h"
#include "minigame/ui/screens/MinigameHUDUI.h"
#include "minigames/search-shooters/picker/PickerGameLogic.h"

namespace Tandrel::Picker {

/// Leads the plain and the narrated game: an order, a pick, and after a wrong pick the same choices again.
class PickerMinigameController : public RoundFlowController {
 public:
  Ref<VOXAudioEvent> introduction;  ///< Said before the first round, since the game has no tutorial.

 private:
  void OnEnableModule() override;
  void OnGameStartVisit() override;
  void SetupRound() override;
  void OnPromptVisit() override;
  void OnStartVisualPrompt() override;
  void OnPromptLeave() override;
  void OnHelpScreenVisit() override;
  void OnStartCorrectEvent() override { TakePick(); }
  void OnFinishCorrectEvent() override;
  void OnStartErrorEvent() override { TakePick(); }
  void OnFinishErrorEvent() override;
  void OnStartTimeoutEvent() override;
  void OnRoundEndVisit() override;

  void TakePick();
  void SetOpen(bool value);
  void LeaveAnsweredRound();

  Needs<PickerGameLogic> _logic{*this};
  Needs<PickerSelectionUI> _selectionUI{*this};
  Needs<MinigameHUDUI> _hudUI{*this};
  Needs<MinigameInputCommitmentTracker> _inputCommitmentTracker{*this};
  bool _isToBeRead = false;  ///< The round's word hasn't been on the board yet.
};

}  // namespace Tandrel::Picker
