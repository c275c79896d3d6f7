#pragma once

#include "minigame/framework/FlowController.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigame/ui/tutorial/MinigameSpotlightUI.h"
#include "minigames/runners-builders/lumaglyph-builder/LumaglyphBuilderGameLogic.h"

namespace Tandrel::LumaglyphBuilder {

/// Each round is a word, and each of its slots a task. The boat leaves when all are aboard.
class LumaglyphBuilderMinigameController : public RoundFlowController {
  void OnEnableModule() override;
  void OnGameStartVisit() override { LeaveGameStart(); }
  void SetupRound() override;
  void OnRoundSetupLeave() override { lifecycle->TaskSequenceStart(_logic->taskSequenceCount()); }
  void OnStartCorrectEvent() override { affirmationAudio->HoldBack(_logic->Review()); }
  void OnFinishCorrectEvent() override;
  void OnFinishErrorEvent() override { _logic->ShowTheWay(); }
  void OnFinishMinigameFinishEvent() override;
  void OnTouchesInVain() override;
  void EndRound();

  Needs<LumaglyphBuilderGameLogic> _logic{*this};
  Needs<MinigameHandUI> _handUI{*this};
  RoutineHandle _transition;
};

/// One word, after two hands have shown a friend and a plank on their way. They show it again to a child who
/// does nothing.
class LumaglyphBuilderOnboardingController : public OnboardingFlowController {
  void OnEnableModule() override;
  void OnboardingStartVisit() override;
  void OnboardingEndVisit() override { _logic->SailOff(); }
  Routine OnboardingTutorialRoutine() override;
  void OnPromptLeave() override;
  void OnStartCorrectEvent() override;
  void OnFinishCorrectEvent() override;
  void OnFinishErrorEvent() override { StartPrompt(); }
  void ShowDrag(LumaglyphBuilderElement::Kind kind);

  Needs<LumaglyphBuilderGameLogic> _logic{*this};
  Needs<LumaglyphBuilderAudio> _audio{*this};
  Needs<MinigameHandUI> _handUI{*this};
  Needs<MinigameSpotlightUI> _spotlightUI{*this};
};

}  // namespace Tandrel::LumaglyphBuilder
