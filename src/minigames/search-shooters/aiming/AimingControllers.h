#pragma once

#include "minigame/framework/FlowController.h"
#include "minigames/search-shooters/aiming/AimingCoach.h"

namespace Tandrel::Aiming {

/// Each round is one target to hit. Aiming ends a visual prompt, an error brings the prompt again, and the
/// input is open only while an answer is awaited. A game adds `OnGameStartVisit` and `SetupRound`.
class AimingMinigameController : public RoundFlowController {
 protected:
  void OnEnableModule() override;
  void OnPromptVisit() override;
  void OnPromptLeave() override;
  void OnStartVisualPrompt() override { PlayTargetAudio(0); }

  void OnStartCorrectEvent() override { aiming->SetActiveInput(false); }
  void OnFinishCorrectEvent() override { LeaveRoundStart(); }
  /// A decoy that was hit says its own name before the affirmation.
  void OnStartErrorEvent() override;
  void OnFinishErrorEvent() override { StartPrompt(); }
  void OnFinishCloseMissEvent() override { aiming->SetActiveInput(true); }
  void OnStartTimeoutEvent() override { aiming->SetActiveInput(false); }

  Needs<AimingGameLogic> aiming{*this};
  Needs<AimingCoach> coach{*this};

 private:
  Needs<MinigameInputCommitmentTracker> _inputCommitmentTracker{*this};
};

/// A tutorial of one shot, repeated until it hits. A game adds its `OnboardingStartVisit`, a routine that
/// begins with `AwaitDemonstration` and ends by starting the prompt, and what follows the right answer.
class AimingOnboardingController : public OnboardingFlowController {
 protected:
  void OnEnableModule() override;
  void OnPromptLeave() override;
  void OnStartVisualPrompt() override { PlayTargetAudio(0); }

  void OnStartCorrectEvent() override { OnAnswer(); }
  void OnStartErrorEvent() override { OnAnswer(); }
  void OnFinishErrorEvent() override { StartPrompt(); }
  void OnStartCloseMissEvent() override { OnAnswer(); }
  void OnFinishCloseMissEvent() override { AwaitShot(); }

  /// Takes a prompt away that still stands, closes the input and holds the watch for an idle child.
  Routine AwaitDemonstration();

  /// Says the line. Once its introduction is over, the hand shows how to aim at the first right target.
  Routine ExplainAndDemonstrate(Ref<VOXAudioEvent> line, float introductionSeconds);

  /// Opens the input, and watches for an idle child.
  void AwaitShot();

  Needs<AimingGameLogic> aiming{*this};
  Needs<AimingCoach> coach{*this};

 private:
  void OnAnswer();
};

}  // namespace Tandrel::Aiming
