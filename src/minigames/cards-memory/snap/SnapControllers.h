#pragma once

#include "minigame/framework/FlowController.h"
#include "minigame/ui/screens/MinigameQuickHelpUI.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigames/cards-memory/snap/SnapGameLogic.h"

namespace Tandrel::Snap {

/// A round lasts until a deal is won. The content is taken once, and every deal is made of it. Once two
/// of its deals are lost, or once the child has heard the help, a hand shows the way. Add it after the rules.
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
  Needs<MinigameInputStruggleDetector> _inputStruggleDetector{*this};
  Needs<MinigameHandUI> _handUI{*this};
  Needs<MinigameQuickHelpUI> _quickHelp{*this};
  int _lostDeals = 0;
  bool _showsTheWay = false;
};

/// One deal of two equal cards, in which only the button that comes next is there. Add it after the rules: it
/// closes buttons that they have just opened.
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
