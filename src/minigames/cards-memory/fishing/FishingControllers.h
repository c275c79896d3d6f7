#pragma once

#include "minigame/framework/FlowController.h"
#include "minigame/ui/screens/MinigameHUDUI.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigame/ui/tutorial/MinigameSpotlightUI.h"
#include "minigames/cards-memory/fishing/DiskFishingMechanic.h"
#include "minigames/cards-memory/fishing/FishingGameLogic.h"

namespace Tandrel::Fishing {

/// What the game and its tutorial share: each hooked fish is an answer, and the disks are interactable only
/// while an answer is awaited.
template <class Controller>
class FishingController : public Controller {
 protected:
  void OnEnableModule() override;

  /// Lets a hand tap each disk that is shown.
  void PointAtDisks(float seconds) { handUI->PointAt(diskUI->disks(), seconds); }
  /// Lets the hand slide from the disk into the sea, where it gives no answer away.
  void ShowSlide();
  /// The side of the disk that the child has chosen; the right side until there is a choice.
  InputOrientation side() const;

  Needs<FishingGameLogic> logic{*this};
  Needs<MinigameInputDiskUI> diskUI{*this};
  Needs<MinigameHandUI> handUI{*this};
  Needs<FishingAudio> audio{*this};

 private:
  /// Called when the affirmation for the round's last fish is over.
  virtual void OnCatchComplete() = 0;

  void OnPromptVisit() override;
  void OnPromptLeave() override;
  void OnStartCorrectEvent() override { OnAnswer(); }
  void OnFinishCorrectEvent() override;
  void OnStartErrorEvent() override { OnAnswer(); }
  void OnFinishErrorEvent() override { this->StartPrompt(); }
  void OnAnswer();
  void OnLetGo();

  int _emptyCasts = 0;  // casts in a row that hooked nothing
};

/// A round lasts until all wanted fish are on the boat.
class FishingMinigameController : public FishingController<RoundFlowController> {
  void OnEnableModule() override;
  void OnGameStartVisit() override;
  void SetupRound() override;
  void OnRoundSetupLeave() override { lifecycle->TaskSequenceStart(logic->taskSequenceCount()); }
  void OnCatchComplete() override;
  void OnFinishMinigameFinishEvent() override { OnCatchComplete(); }
  void OnStartTimeoutEvent() override { logic->SetInteractable(false); }
  void OnTouchesInVain() override { ShowSlide(); }

  Needs<MinigameHUDUI> _hud{*this};
};

/// The tutorial: the hand shows how to catch a fish, and then the child plays one round. The demonstration is
/// repeated for a child who does nothing.
class FishingOnboardingController : public FishingController<OnboardingFlowController> {
  void OnboardingStartVisit() override;
  void OnboardingEndVisit() override;
  Routine OnboardingTutorialRoutine() override;
  void OnCatchComplete() override;
  void OnFinishAudioPrompt() override;
  void OnNoProgress() override;
  void LureFishFromTheDisk();
  void LightUp();
  Routine ShowHowToAim(std::vector<Ref<Fish>> wanted);

  Needs<Boat> _boat{*this};
  Needs<FishingRod> _rod{*this};
  Needs<DiskFishingMechanic> _mechanic{*this};
  Needs<MinigameSpotlightUI> _spotlightUI{*this};
};

/// Sails the boat in at the start, and plays the angler's animations for the rod's events.
class FishingPlayerAnimatorController : public MinigameModule {
  void OnEnableModule() override;
  void Play(const char* animation);

  Needs<MinigameFlow> _flow{*this};
  Needs<FishingGameLogic> _logic{*this};
  Needs<FishingRod> _rod{*this};
  Needs<Boat> _boat{*this};
};

}  // namespace Tandrel::Fishing
