#pragma once

#include "minigame/framework/FlowController.h"
#include "minigame/ui/screens/MinigameQuickHelpUI.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigames/runners-builders/word-builder/WordBuilderGameLogic.h"

namespace Tandrel::WordBuilder {

/// Each round is a word, and each of its pieces a task. After a mistake the word is said again.
class WordBuilderMinigameController : public RoundFlowController {
 protected:
  void OnEnableModule() override;
  void OnGameStartVisit() override { LeaveGameStart(); }
  void SetupRound() override;
  void OnFinishTaskStartEvent() override { _logic->ShowTheWay(); }
  void OnStartCorrectEvent() override { affirmationAudio->HoldBack(_logic->SoundOutPick()); }
  void OnFinishCorrectEvent() override;
  void OnStartErrorEvent() override { affirmationAudio->HoldBack(_logic->SoundOutPick()); }
  void OnFinishErrorEvent() override { StartPrompt(); }
  void OnFinishMinigameFinishEvent() override;
  virtual void EndRound();

  Needs<WordBuilderGameLogic> _logic{*this};

 private:
  RoutineHandle _transition;
};

/// Leaves each finished word on the line until the child presses the round-end screen's button.
class OwnWordBuilderMinigameController : public WordBuilderMinigameController {
  void SetupRound() override;
  void EndRound() override { LeaveRoundStart(); }
};

/// The lesson's recordings ask for each piece, answer a mistake and read the finished word.
class NarrativeWordBuilderMinigameController : public RoundFlowController {
  void OnEnableModule() override;
  void OnGameStartVisit() override { LeaveGameStart(); }
  void SetupRound() override;
  void StartAudioPrompt() override;
  void OnPromptLeave() override;
  void OnFinishCorrectEvent() override;
  void OnFinishErrorEvent() override;
  Routine FollowPick();
  Routine EndRound();

  Needs<NarrativeWordBuilderGameLogic> _logic{*this};
};

/// One word, after the instructions. The hand shows its first card, and any other after a mistake or to a
/// child who does nothing.
class WordBuilderOnboardingController : public OnboardingFlowController {
  void OnEnableModule() override;
  void OnboardingStartVisit() override { StartOnboardingRoutine(); }
  void OnboardingEndVisit() override { _logic->CleanupRound(); }
  Routine OnboardingTutorialRoutine() override;
  void OnFinishTaskStartEvent() override;
  void OnStartErrorEvent() override { affirmationAudio->HoldBack(_logic->SoundOutPick()); }
  void OnFinishErrorEvent() override { StartOnboardingRoutine(); }
  Routine OnOnboardingCorrectEvent();

  Needs<WordBuilderGameLogic> _logic{*this};
  Needs<WordBuilderAudio> _audio{*this};
  Needs<MinigameQuickHelpUI> _quickHelpUI{*this};
  Needs<MinigameHandUI> _handUI{*this};
  bool _hasFinishedInstruction = false;
};

}  // namespace Tandrel::WordBuilder
