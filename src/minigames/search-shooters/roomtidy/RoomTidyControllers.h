#pragma once

#include "minigame/framework/FlowController.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigame/ui/tutorial/MinigameSpotlightUI.h"
#include "minigames/search-shooters/roomtidy/RoomTidyGameLogic.h"

namespace Tandrel::RoomTidy {

/// One room a round, and a task for each thing in it.
class RoomTidyMinigameController : public RoundFlowController {
  void OnEnableModule() override;
  void OnInitializeVisit() override { _logic->SetupGame(); }
  void OnGameStartVisit() override { LeaveGameStart(); }
  void SetupRound() override;
  void OnRoundStartVisit() override { _logic->SetMatchableInteractable(true); }
  void OnStartCustomPrompt() override { _audio->SayIfQuiet(_audio->onboardingInstruction); }
  void OnStartCorrectEvent() override { affirmationAudio->HoldBack(_logic->SoundOutPlacement()); }
  void OnStartErrorEvent() override { affirmationAudio->HoldBack(_logic->SoundOutPlacement()); }
  void OnFinishCorrectEvent() override;
  void OnStartTimeoutEvent() override { _logic->SetMatchableInteractable(false); }
  void OnTouchesInVain() override;
  GameElementSet AnsweredElements() const override { return {_logic->lastBoxed()}; }

  Needs<RoomTidyGameLogic> _logic{*this};
  Needs<RoomTidyAudio> _audio{*this};
  Needs<MinigameHandUI> _handUI{*this};
};

/// Shows how one thing is dragged into its chest, and ends when the child has cleared the room.
class RoomTidyOnboardingController : public OnboardingFlowController {
  void OnEnableModule() override;
  void OnboardingStartVisit() override;
  void OnboardingStartLeave() override;
  Routine OnboardingTutorialRoutine() override;
  void OnTouchesInVain() override;
  void OnStartCorrectEvent() override { StopShowing(); }
  void OnFinishCorrectEvent() override;
  void StopShowing();

  Needs<RoomTidyGameLogic> _logic{*this};
  Needs<RoomTidyAudio> _audio{*this};
  Needs<MinigameHandUI> _handUI{*this};
  Needs<MinigameSpotlightUI> _spotlightUI{*this};
  bool _isFirstMatch = true;
};

}  // namespace Tandrel::RoomTidy
