#pragma once

#include "minigame/framework/FlowController.h"
#include "minigame/framework/spawning/Spawner.h"
#include "minigame/models/MinigameComplexity.h"
#include "minigames/cards-memory/grumpy-moles/ClubGuide.h"

namespace Tandrel::ZiduZezudor {

/// Keeps the moles coming until time is up. Strikes are counted but don't pass through the lifecycle, so no
/// affirmation talks over the game.
class ZiduZezudorMinigameController : public LinearFlowController {
  void OnEnableModule() override;
  void OnInitializeVisit() override { _logic->SetupGame(MinigameComplexity::Fun); }
  void OnGameStartVisit() override;
  void OnStartCustomPrompt() override;
  void OnGameEndVisit() override;

  Needs<ZiduZezudorGameLogic> _logic{*this};
  Needs<ZiduZezudorAudio> _audio{*this};
  Needs<MinigameComplexity> _complexity{*this};
};

/// The tutorial: one angry mole stays up on the Fun layout until it is struck. A hand shows how, and shows it
/// again to a child who does nothing.
class ZiduZezudorOnboardingController : public OnboardingFlowController {
 public:
  Ref<Spawner> angryMoleSpawner;

 private:
  void OnEnableModule() override;
  void OnboardingStartVisit() override;
  Routine OnboardingTutorialRoutine() override;
  void OnboardingEndVisit() override;
  void OnCorrectTarget();
  Routine Praise();
  void WaitForChild(bool value);
  Ref<ZiduZezudorMole> BringUp(int burrow);

  Needs<ZiduZezudorGameLogic> _logic{*this};
  Needs<ZiduZezudorAudio> _audio{*this};
  Needs<ZiduZezudorBurrows> _burrows{*this};
  Needs<MinigameTargets> _targets{*this};
  Needs<MinigameInputDiskUI> _diskUI{*this};
  Needs<ClubGuide> _guide{*this};
  Ref<Spawner> _originalSpawner;
  Ref<ZiduZezudorMole> _mole;
};

}  // namespace Tandrel::ZiduZezudor
