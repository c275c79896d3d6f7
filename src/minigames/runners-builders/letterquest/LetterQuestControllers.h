#pragma once

#include "minigame/framework/FlowController.h"
#include "minigames/runners-builders/letterquest/LetterQuestGameLogic.h"

namespace Tandrel::LetterQuest {

/// Each round is a word, and each of its pieces a task. The way between two letters is long, so the word is
/// said again for each, and after a mistake. Nothing is asked for before the frog has got there.
class LetterQuestMinigameController : public RoundFlowController {
  void OnEnableModule() override;
  void OnGameStartVisit() override;
  void SetupRound() override { StartRoutine(SetupRoutine()); }
  Routine SetupRoutine();
  void OnRoundSetupLeave() override { TaskStartEvent(); }
  void OnFinishAudioPrompt() override { _logic->SayHint(); }
  void OnStartCorrectEvent() override { affirmationAudio->HoldBack(_logic->SoundOutPick()); }
  void OnFinishCorrectEvent() override;
  void OnStartErrorEvent() override { affirmationAudio->HoldBack(_logic->SoundOutPick()); }
  void OnFinishErrorEvent() override { StartPrompt(); }
  void OnStartTimeoutEvent() override { _logic->CleanupGame(); }
  void OnTouchesInVain() override { _logic->ShowRightPull(); }
  void OnGameEndVisit() override;
  Routine AskForNextLetter();

  Needs<LetterQuestGameLogic> _logic{*this};
};

/// One word, after the instructions. The hand shows the pull to its first letter, and to any other after a
/// mistake or for a child who does nothing.
class LetterQuestOnboardingController : public OnboardingFlowController {
  void OnEnableModule() override;
  void OnboardingStartVisit() override;
  void OnboardingEndVisit() override;
  Routine OnboardingTutorialRoutine() override;
  void OnNoInputEncountered() override;
  void OnFinishAudioPrompt() override { _logic->SayHint(); }
  void OnStartCorrectEvent() override { OnAnswer(); }
  void OnFinishCorrectEvent() override;
  void OnStartErrorEvent() override { OnAnswer(); }
  void OnFinishErrorEvent() override;
  void OnAnswer();
  Routine AskForNextLetter();

  Needs<LetterQuestGameLogic> _logic{*this};
  Needs<LetterQuestAudio> _audio{*this};
  RoutineHandle _question;
};

}  // namespace Tandrel::LetterQuest
