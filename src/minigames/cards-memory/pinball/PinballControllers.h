#pragma once

#include "minigame/framework/FlowController.h"
#include "minigame/models/MinigameTimekeeper.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigames/cards-memory/pinball/PinballGameLogic.h"

namespace Tandrel::Pinball {

/// What both games and the tutorial do alike.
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

  /// The cups wait until these have been said.
  void Ask(AudioClips clips);
  virtual void OnAsked();
  virtual void OnCupHold(PinballCupType cupType);
  /// For a child who only taps a cup, or holds it still.
  void OnUnattendedBounce();
  /// Shows how the cup is slid under the pins.
  void ShowTheWay(PinballCupType cupType);

  Needs<Logic> logic{*this};
  Needs<MinigameHandUI> handUI{*this};
  PinballCupType cupToShow = PinballCupType::Tick;  ///< The child's own choice, once there is one.

 private:
  void StopPlay();

  Needs<MinigameInputStruggleDetector> _struggleDetector{*this};
};

/// A round ends with a right answer or a lost pearl.
template <class Logic>
class PinballRoundController : public PinballController<RoundFlowController, Logic> {
 protected:
  void OnEnableModule() override;
  void OnGameStartVisit() override;
  void SetupRound() override;
  void OnFinishCorrectEvent() override { this->LeaveRoundStart(); }
};

/// Leads the game without words. It has no tutorial, so a hand shows the way until the first catch.
class FunPinballMinigameController : public PinballRoundController<FunPinballGameLogic> {
  void OnStartCustomPrompt() override { logic->pinballCups->SetEnabled(false); }
  void OnFinishCustomPrompt() override;
  void OnFinishCorrectEvent() override;

  bool _hasJustCaught = false;
};

/// Leads the game with words. The learner always hears the target, whichever word is shown. After a
/// mistake that word is sounded out, and after two a hand shows the answer.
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

/// Has the learner cross a decoy, and then tick the target.
class VoroDuvaruvOnboardingController
    : public PinballController<OnboardingFlowController, VoroDuvaruvGameLogic> {
 public:
  Tandrel::Target words;  ///< Those that its lines speak of.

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
