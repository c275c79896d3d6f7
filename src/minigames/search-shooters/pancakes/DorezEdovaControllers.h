#pragma once

#include "minigame/framework/shooting/PaintSplat.h"
#include "minigames/search-shooters/aiming/ConveyorMinigameController.h"
#include "minigames/search-shooters/pancakes/DorezEdovaGameLogic.h"

namespace Tandrel::DorezEdova {

/// Each round is one pancake to put jam on.
class DorezEdovaMinigameController : public Aiming::ConveyorMinigameController {
  void OnGameStartVisit() override;

  Needs<DorezEdovaGameLogic> _logic{*this};
  const Ref<PaintSplatCleaner> _paintSplatCleaner = Attach<PaintSplatCleaner>();
};

/// One pancake, after the hand has shown how to aim. It shows that again to a child who does nothing.
class DorezEdovaOnboardingController : public Aiming::AimingOnboardingController {
  void OnboardingStartVisit() override;
  Routine OnboardingTutorialRoutine() override;
  void OnFinishCorrectEvent() override { Conclude(_audio->onboardingFinish); }
  void OnFinishErrorEvent() override;
  void OnboardingEndVisit() override { _logic->ClearTargetsOnConveyor(); }

  void SetupRound();

  Needs<DorezEdovaGameLogic> _logic{*this};
  Needs<DorezEdovaAudio> _audio{*this};
};

}  // namespace Tandrel::DorezEdova
