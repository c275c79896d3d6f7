#pragma once

#include "minigame/framework/shooting/PaintSplat.h"
#include "minigames/search-shooters/aiming/AimingControllers.h"
#include "minigames/search-shooters/paintball/PaintballGameLogic.h"

namespace Tandrel::Paintball {

/// Each round is one sail to paint. After an error the hand shows it.
class PaintballMinigameController : public Aiming::AimingMinigameController {
  void OnGameStartVisit() override;
  void SetupRound() override;
  void OnStartVisualPrompt() override;
  void OnFinishVisualPrompt() override;
  void OnStartErrorEvent() override;
  void OnFinishErrorEvent() override;
  void OnStartCloseMissEvent() override;
  void OnRoundEndVisit() override;

  Needs<PaintballGameLogic> _logic{*this};
  const Ref<PaintSplatCleaner> _paintSplatCleaner = Attach<PaintSplatCleaner>();
  bool _isHandDue = false;  // a visual prompt hides the boats, so the hand waits for its end
};

/// One sail, after the hand has shown how to paint it. It shows that again to a child who does nothing.
class PaintballOnBoardingController : public Aiming::AimingOnboardingController {
  void OnboardingStartVisit() override;
  Routine OnboardingTutorialRoutine() override;
  void OnFinishCorrectEvent() override;
  void OnStartErrorEvent() override;
  void OnFinishErrorEvent() override { AwaitShot(); }
  void OnStartCloseMissEvent() override;

  Routine SailAway();

  Needs<PaintballGameLogic> _logic{*this};
  Needs<PaintballAudio> _audio{*this};
};

}  // namespace Tandrel::Paintball
