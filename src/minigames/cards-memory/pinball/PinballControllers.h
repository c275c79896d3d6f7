#pragma once

#include "minigame/framework/FlowController.h"
#include "minigame/models/MinigameTimekeeper.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigames/cards-memory/pinball/PinballGameLogic.h"

namespace Tandrel::Pinball {

/// What the two forms of the game and the tutorial share.
template <class Controller, class Logic>
class PinballController : public Controller {
 protected:
  void OnEnableModule() override;
  void OnPromptVisit() override;
  void OnPromptLeave() override;
  void OnStartCorrectEvent() override { handUI->Hide(); }
  void OnStartErrorEvent() override { handUI->Hide(); }
  void OnFinishErrorEvent() override;
  void OnStartTimeoutEvent() override { StopPlay(); }
  void OnGameEndVisit() override;

  /// Disables the cups, plays the clips in a row, and then calls `OnAsked`, which enables the cups again.
  void Ask(AudioClips clips);
  virtual void OnAsked();
  virtual void OnCupHold(PinballCupType cupType);
  /// Shows the slide to a child who only taps a cup, or holds it still, and again after a while.
  void OnUnattendedBounce();
  /// Lets the hand show how that cup is slid under the pins.
  void ShowTheWay(PinballCupType cupType, int times = 100);

  Needs<Logic> logic{*this};
  Needs<MinigameHandUI> handUI{*this};
  /// The cup on which the hand shows the slide: the one that the child grabbed last.
  PinballCupType cupToShow = PinballCupType::Tick;

 private:
  void StopPlay();
};

/// A round ends with a correct answer, or with a ball that falls through the floor.
template <class Logic>
class PinballRoundController : public PinballController<RoundFlowController, Logic> {
 protected:
  void OnEnableModule() override;
  void OnGameStartVisit() override;
  void SetupRound() override;
  void OnFinishCorrectEvent() override { this->LeaveRoundStart(); }
};

/// The flow of the form without words. It has no tutorial, so the hand shows the slide in each round that
/// doesn't follow a catch.
class FunPinballMinigameController : public PinballRoundController<FunPinballGameLogic> {
  void OnFinishCustomPrompt() override;
  void OnFinishCorrectEvent() override;

  bool _hasJustCaught = false;
};

/// The flow of the form with words. The learner always hears the target, whichever word is shown. After one
/// mistake the shown word is sounded out, and after two the hand shows the right cup.
class VoroDuvaruvMinigameController : public PinballRoundController<VoroDuvaruvGameLogic> {
  void OnEnableModule() override;
  void OnGameStartVisit() override;
  void OnRoundSetupVisit() override;
  void OnStartVisualPrompt() override;
  void OnAsked() override;
  void OnCupHold(PinballCupType cupType) override;
  void OnFinishVisualPrompt() override { logic->SetHUDButtonsInteractable(true); }

  Needs<MinigameTimekeeper> _timekeeper{*this};
  bool _needsContent = true;
};

/// The tutorial: the learner first answers a decoy with the cross, and then the target with the tick.
class VoroDuvaruvOnboardingController
    : public PinballController<OnboardingFlowController, VoroDuvaruvGameLogic> {
 public:
  /// The target and decoy, which must be the words that the tutorial's voice lines name.
  Target words;

 private:
  static constexpr int roundCount = 2;

  void OnboardingStartVisit() override;
  Routine OnboardingTutorialRoutine() override;
  void OnStartVisualPrompt() override;
  void OnAsked() override;
  void OnCupHold(PinballCupType cupType) override;
  void OnFinishCorrectEvent() override;
  void OnNoInputEncountered() override;
  void StartRound();
  Routine IntroduceCups();

  int _roundIndex = 0;
  bool _shouldPlayInstruction = true;
};

}  // namespace Tandrel::Pinball
