#pragma once

#include "minigames/search-shooters/aiming/AimingControllers.h"
#include "minigames/search-shooters/supersearch/SuperSearchGameLogic.h"

namespace Tandrel::SuperSearch {

/// Each round is one picture to find. The pictures are hidden behind a visual prompt, a pause and the help.
class SuperSearchMinigameController : public Aiming::AimingMinigameController {
  void OnEnableModule() override;
  void OnGameStartVisit() override { LeaveGameStart(); }
  void SetupRound() override;
  void OnStartAudioPrompt() override;
  void OnStartVisualPrompt() override;
  void OnFinishVisualPrompt() override { _logic->ShowTargets(true); }
  void OnStartCorrectEvent() override;
  void OnFinishCorrectEvent() override;
  void OnFinishErrorEvent() override;
  void OnFinishCloseMissEvent() override { StartPrompt(); }

  Needs<SuperSearchGameLogic> _logic{*this};
};

/// One picture, after the hand has shown how to find it. It shows that again to a child who does nothing.
class SuperSearchOnboardingController : public Aiming::AimingOnboardingController {
  void OnboardingStartVisit() override;
  void OnboardingEndVisit() override { _logic->ShowTargets(false); }
  Routine OnboardingTutorialRoutine() override;
  void OnFinishCorrectEvent() override;
  void OnFinishErrorEvent() override;
  void OnFinishCloseMissEvent() override { StartPrompt(); }

  Needs<SuperSearchGameLogic> _logic{*this};
  Needs<SuperSearchAudio> _audio{*this};
};

/// A welcome, then always the same round. Its answers get lines of their own, and pass the flow by.
class SoundSearchOnboardingController : public Aiming::AimingOnboardingController {
 public:
  RoundElements onboardingRound;

 private:
  void OnEnableModule() override;
  void OnboardingStartVisit() override { StartOnboardingRoutine(); }
  void OnboardingEndVisit() override { _logic->ShowTargets(false); }
  Routine OnboardingTutorialRoutine() override;
  void StartAudioPrompt() override;
  void OnPromptLeave() override { AwaitShot(); }

  void OnCorrectOnboardingRound();
  Routine Correct(Ref<VOXAudioEvent> line);

  Needs<SoundSearchMinigameLogic> _logic{*this};
  Needs<SoundSearchMinigameAudio> _audio{*this};
};

}  // namespace Tandrel::SuperSearch
