#pragma once

#include "minigame/framework/FlowController.h"
#include "minigames/runners-builders/island-hop/VadodErorodudeGameLogic.h"

namespace Tandrel::VadodErorodude {

/// A round ends in the right port. After a wrong one the word is said again, and the ship sails on from
/// there.
class VadodErorodudeMinigameController : public RoundFlowController {
  void OnEnableModule() override;
  void OnGameStartVisit() override { LeaveGameStart(); }
  void SetupRound() override { StartRoutine(SetupRoutine()); }
  Routine SetupRoutine();
  void OnStartVisualPrompt() override;
  void OnFinishVisualPrompt() override;
  void OnFinishCorrectEvent() override { LeaveRoundStart(); }
  void OnFinishErrorEvent() override;
  void OnRoundEndVisit() override;

  Needs<VadodErorodudeGameLogic> _logic{*this};
};

/// Teaches drawing and sailing in one archipelago, and the way to an island out of view in a second. The
/// steps are told again for each leg of the way, and the one that is due to a child who does nothing.
class VadodErorodudeOnboardingController : public OnboardingFlowController {
  void OnEnableModule() override;
  void OnboardingStartVisit() override;
  void OnboardingEndVisit() override { _logic->CleanupRound(); }
  void OnStartVisualPrompt() override;
  void OnFinishVisualPrompt() override;
  void OnStartErrorEvent() override { StopOnboardingRoutine(); }
  void OnFinishErrorEvent() override { StartPrompt(); }
  void OnCorrectEvent();

  Routine OnboardingTutorialRoutine() override;
  bool SetupNextRound();
  Routine Introduce(Ref<VOXAudioEvent> line);
  Routine TeachDrawing();
  Routine TeachSailing();

  Needs<VadodErorodudeGameLogic> _logic{*this};
  Needs<VadodErorodudeAudio> _audio{*this};
  Needs<VadodErorodudeNavigationUI> _navigationUI{*this};
  Needs<RoutePointer> _routePointer{*this};
  Needs<MinigameHandUI> _handUI{*this};
  int _archipelagos = 0;
  bool _hasSeenPrompt = false, _hasDocked = false, _hasSailed = false;
};

}  // namespace Tandrel::VadodErorodude
