#pragma once

#include "minigame/framework/FlowController.h"
#include "minigame/ui/screens/MinigameHUDUI.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigame/ui/tutorial/MinigameSpotlightUI.h"
#include "minigames/cards-memory/fishing/DiskFishingMechanic.h"
#include "minigames/cards-memory/fishing/FishingGameLogic.h"

namespace Tandrel::Fishing {

/// What the game and its tutorial do alike: each hooked fish is an answer, and the disks are open only while
/// one is awaited.
template <class Controller>
class FishingController : public Controller {
 protected:
  void OnEnableModule() override;

  /// A glove taps each disk that is there.
  void PointAtDisks(float seconds) { handUI->PointAt(diskUI->disks(), seconds); }
  /// The child's, or the right one until that is known.
  InputOrientation side() const;

  Needs<FishingGameLogic> logic{*this};
  Needs<MinigameInputDiskUI> diskUI{*this};
  Needs<MinigameHandUI> handUI{*this};
  Needs<FishingAudio> audio{*this};

 private:
  /// The last fish has been praised.
  virtual void OnCatchComplete() = 0;

  void OnPromptVisit() override;
  void OnPromptLeave() override;
  void OnStartCorrectEvent() override { OnAnswer(); }
  void OnFinishCorrectEvent() override;
  void OnStartErrorEvent() override { OnAnswer(); }
  void OnFinishErrorEvent() override { this->StartPrompt(); }
  void OnAnswer();
  void OnLetGo();

  int _emptyCasts = 0;  // in a row
};

/// Each round is one catch.
class FishingMinigameController : public FishingController<RoundFlowController> {
  void OnEnableModule() override;
  void OnGameStartVisit() override;
  void SetupRound() override;
  void OnRoundSetupLeave() override { lifecycle->TaskSequenceStart(logic->taskSequenceCount()); }
  void OnCatchComplete() override;
  void OnFinishMinigameFinishEvent() override { OnCatchComplete(); }
  void OnStartTimeoutEvent() override { logic->SetInteractable(false); }

  Needs<MinigameHUDUI> _hud{*this};
};

/// One catch, after the glove has shown how. It shows that again to a child who does nothing.
class FishingOnboardingController : public FishingController<OnboardingFlowController> {
  void OnboardingStartVisit() override;
  void OnboardingEndVisit() override;
  Routine OnboardingTutorialRoutine() override;
  void OnCatchComplete() override;
  void OnFinishAudioPrompt() override;
  void LureFishFromTheDisk();
  void LightUp();
  Routine ShowHowToAim(std::vector<Ref<Fish>> wanted);

  Needs<Boat> _boat{*this};
  Needs<DiskFishingMechanic> _mechanic{*this};
  Needs<MinigameSpotlightUI> _spotlightUI{*this};
};

/// Has the bear sail in, and move with his rod.
class FishingPlayerAnimatorController : public MinigameModule {
  void OnEnableModule() override;
  void Play(const char* animation);

  Needs<MinigameFlow> _flow{*this};
  Needs<FishingGameLogic> _logic{*this};
  Needs<FishingRod> _rod{*this};
  Needs<Boat> _boat{*this};
};

}  // namespace Tandrel::Fishing
