#pragma once

#include "minigame/framework/FlowController.h"
#include "minigames/cards-memory/finger-dance/FingerDanceGameLogic.h"

namespace Tandrel::FingerDance {

/// Each round is one sequence. The content is taken once, at the game's start, and serves all rounds.
class FingerDanceMinigameController : public RoundFlowController {
  void OnEnableModule() override;
  void OnGameStartVisit() override;
  void OnRoundSetupVisit() override;
  void StartCustomPrompt() override {
    _logic->StartPlaySequenceRoutine({this, &FlowController::LeavePrompt});
  }
  void StopCustomPrompt() override { _logic->StopPlaySequenceRoutine(); }
  void OnPromptLeave() override;
  void OnFinishCorrectEvent() override;
  void OnFinishErrorEvent() override { StartPrompt(); }
  void RepeatPrompt() override;
  GameElementSet AnsweredElements() const override;
  void OnStartTimeoutEvent() override;

  Needs<FingerDanceGameLogic> _logic{*this};
  Needs<MinigameQuickHelpUI> _quickHelp{*this};
};

/// The tutorial: one short sequence, with lines of the puffin's in place of the usual affirmations.
class FingerDanceOnboardingController : public OnboardingFlowController {
  void OnEnableModule() override;
  void OnboardingStartVisit() override;
  Routine OnboardingTutorialRoutine() override;
  void StartCustomPrompt() override;
  void StopCustomPrompt() override { _logic->StopPlaySequenceRoutine(); }
  void OnPromptLeave() override;
  void OnAffirmationPlayStart(AffirmationType type) override;
  void OnFinishCorrectEvent() override;
  void OnFinishErrorEvent() override;
  Routine Say(Ref<VOXAudioEvent> line, Event<> onSaid = {});

  Needs<FingerDanceGameLogic> _logic{*this};
  Needs<FingerDanceAudio> _audio{*this};
};

}  // namespace Tandrel::FingerDance
