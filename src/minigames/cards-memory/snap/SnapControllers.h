#pragma once

#include "minigame/framework/FlowController.h"
#include "minigame/ui/screens/MinigameQuickHelpUI.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigames/cards-memory/snap/SnapGameLogic.h"

namespace Tandrel::Snap {

/// A round lasts until a deal is won. The content is taken once, at the game's start, and every deal is made
/// of it. After two lost deals in a round, or after the help, a hand points at the button to press. Add this
/// after `SnapGameLogic`, which must have opened the buttons before the hand looks at them.
class SnapMinigameController : public RoundFlowController {
  void OnEnableModule() override;
  void OnGameStartVisit() override;
  void OnRoundSetupVisit() override;
  void OnStartCustomPrompt() override;
  void OnFinishCorrectEvent() override { LeaveRoundStart(); }
  void OnFinishErrorEvent() override { DealAgain(); }
  void OnStartTimeoutEvent() override;
  GameElementSet AnsweredElements() const override;
  void OnMissedSnap(float namingSeconds);
  void DealAgain();
  void ShowTheWay();

  Needs<SnapGameLogic> _logic{*this};
  Needs<MinigameHandUI> _handUI{*this};
  Needs<MinigameQuickHelpUI> _quickHelp{*this};
  int _lostDeals = 0;
  bool _showsTheWay = false;
};

/// The tutorial: one deal of two equal cards, in which only the next button to press is shown. Add this after
/// `SnapGameLogic`, since it closes buttons that the logic opens on the same events.
class SnapOnboardingController : public OnboardingFlowController {
  /// In the order of `SnapAudio::onboardingInstructions`.
  enum Step { Welcome, FirstDraw, SecondDraw, Slap, Farewell };

  void OnEnableModule() override;
  void OnboardingStartVisit() override;
  void OnboardingEndVisit() override;
  Routine OnboardingTutorialRoutine() override;
  void OnFinishCorrectEvent() override;

  void AskForFirstDraw();
  void OnDrawButtonClicked();
  void OnCardRevealed();
  void OnSnapButtonClicked();
  void OpenButton();
  void PointAtButton();
  void PlayAudioInstruction(const Event<>& onComplete = {});

  Needs<SnapGameLogic> _logic{*this};
  Needs<SnapMinigameUI> _snapUI{*this};
  Needs<MinigameHandUI> _handUI{*this};
  Step _step = Welcome;
};

}  // namespace Tandrel::Snap
