#pragma once

#include "minigame/framework/FlowController.h"
#include "minigame/models/MinigameCorrectnessCounter.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigames/cards-memory/egg-bounce/RiziGameLogic.h"

namespace Tandrel::Rizi {

/// Plays a round for each life, until the lives or the time are used up. Hits and lost lives go straight to
/// the correctness counter, not through the lifecycle, since the game has affirmations of its own.
class RiziMinigameController : public RoundFlowController {
  void OnEnableModule() override;
  void OnInitializeVisit() override { _logic->SetupEntry(); }
  void OnGameStartVisit() override;
  void OnRoundSetupVisit() override;
  void OnStartCustomPrompt() override;
  void OnStartTimeoutEvent() override { EndRound(); }
  void OnGameEndVisit() override;
  void OnErrorEvent();
  Routine PraiseRound();
  void EndRound();
  void ShowFreeDisks();

  Needs<RiziGameLogic> _logic{*this};
  Needs<RiziMinigameData> _data{*this};
  Needs<RiziAudio> _audio{*this};
  Needs<MinigameCorrectnessCounter> _correctnessCounter{*this};
  Needs<MinigameInputDiskUI> _diskUI{*this};
  Needs<MinigameHandUI> _hands{*this};
};

/// The tutorial: the child launches an egg and bats it back, with a net behind the paddle. It starts again if
/// the child stops touching the screen.
class RiziOnboardingController : public OnboardingFlowController {
  void OnEnableModule() override;
  void OnboardingStartVisit() override;
  Routine OnboardingTutorialRoutine() override;
  void OnNoInputEncountered() override;
  void OnTouchesInVain() override;
  void OnboardingEndVisit() override;
  void OnDiskUIDown();
  void OnEggPaddleHit();
  void PlayAudioInstruction();
  Wait InstructionSaid() const;
  void ShowSlide();

  Needs<RiziGameLogic> _logic{*this};
  Needs<RiziMinigameData> _data{*this};
  Needs<RiziAudio> _audio{*this};
  Needs<MinigameInputDiskUI> _diskUI{*this};
  Needs<MinigameHandUI> _hands{*this};
  Ref<VOXAudioEvent> _instruction;
  size_t _instructionsPlayed = 0;
  bool _isWaitingInput = false, _isStillCatching = false;
};

}  // namespace Tandrel::Rizi
