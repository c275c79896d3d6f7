#include "minigames/runners-builders/word-builder/WordBuilderControllers.h"

#include "app-frame/audio/AudioChannel.h"

namespace Tandrel::WordBuilder {

void WordBuilderMinigameController::OnEnableModule() {
  RoundFlowController::OnEnableModule();
  ListenForAnswers(_logic->onCorrectTarget, _logic->onErrorTarget);
}

void WordBuilderMinigameController::SetupRound() {
  _logic->SetupRound(roundElements);
  lifecycle->TaskSequenceStart(_logic->taskSequenceCount());
  LeaveRoundSetup();
}

void WordBuilderMinigameController::OnFinishCorrectEvent() {
  if (_logic->isWordComplete()) return EndRound();
  AtEndOfFrame([this] { TaskStartEvent(); });
  _logic->SpawnHandCards();
}

// The last word of the game is celebrated like any other.
void WordBuilderMinigameController::OnFinishMinigameFinishEvent() {
  flow->isLastRound = true;
  EndRound();
}

void WordBuilderMinigameController::EndRound() {
  if (_transition && _transition->isRunning()) return;
  _logic->BlowWordAway();
  _transition = After(Seconds(_logic->data.roundTransitionDelay), [this] { LeaveRoundStart(); });
}

void OwnWordBuilderMinigameController::SetupRound() {
  if (_logic->correctWordCards().empty()) return WordBuilderMinigameController::SetupRound();
  _logic->BlowWordAway();
  After(Seconds(_logic->data.roundTransitionDelay), [this] { WordBuilderMinigameController::SetupRound(); });
}

void NarrativeWordBuilderMinigameController::OnEnableModule() {
  RoundFlowController::OnEnableModule();
  ListenForAnswers(_logic->onCorrectTarget, _logic->onErrorTarget);
}

void NarrativeWordBuilderMinigameController::SetupRound() {
  _logic->SetupRound(roundElements);
  LeaveRoundSetup();
}

void NarrativeWordBuilderMinigameController::StartAudioPrompt() {
  PlayTargetAudio(targetIndex(), {this, [this] { LeavePrompt(); }});
}

void NarrativeWordBuilderMinigameController::OnPromptLeave() {
  RoundFlowController::OnPromptLeave();
  _logic->SpawnHandCards();
  inputStruggleDetector->Restart();
}

void NarrativeWordBuilderMinigameController::OnFinishCorrectEvent() {
  if (!_logic->isWordComplete()) targetIndex(targetIndex() + 1);
  StartRoutine(FollowPick());
}

// The next line may be no more than a sound, which the card on its way to the line would seem to say.
Routine NarrativeWordBuilderMinigameController::FollowPick() {
  co_await Seconds(std::max(_logic->SayPick() + .3f, .6f));
  if (_logic->isWordComplete()) {
    StartRoutine(EndRound());
  } else if (!isTaskOpen() && !flow->roundPrompt->isOnStack()) {  // else the child has asked for it
    StartPrompt();
  }
}

void NarrativeWordBuilderMinigameController::OnFinishErrorEvent() {
  _logic->ShowTheWay();
  inputStruggleDetector->Restart();
}

Routine NarrativeWordBuilderMinigameController::EndRound() {
  AudioChannel::Play(baseAudio->runtimeVOX(), roundElements.completedAudio);
  co_await AudioChannel::UntilSaid(baseAudio->runtimeVOX());
  _logic->BlowWordAway();
  co_await Seconds(_logic->data.roundTransitionDelay);
  LeaveRoundStart();
}

void WordBuilderOnboardingController::OnEnableModule() {
  OnboardingFlowController::OnEnableModule();
  Listen(_quickHelpUI->onInstructionsPlayed, [this] { _hasFinishedInstruction = true; });
  Listen(_logic->onCorrectTarget, [this] { StartRoutine(OnOnboardingCorrectEvent()); });
  Listen(_logic->onErrorTarget, &FlowController::ErrorEvent);
}

Routine WordBuilderOnboardingController::OnboardingTutorialRoutine() {
  co_await NextFrame();
  if (!_hasFinishedInstruction) {
    _quickHelpUI->PlayInstructions();
    co_await Until([this] { return _hasFinishedInstruction; });
    if (!StepRoundElements()) co_return;
    _logic->SetupRound(roundElements);
    lifecycle->TaskSequenceStart(_logic->taskSequenceCount());
  }
  const Ref<WordBuilderCard> card = _logic->rightCard();
  if (!card) co_return;
  StartPrompt();
  co_await Until([=] { return !card || (card->isFaceUp() && card->isInteractable()); });
  if (card && card == _logic->rightCard()) _handUI->PointAt({_handUI->WithOffset(card)});
}

void WordBuilderOnboardingController::OnFinishTaskStartEvent() {
  _logic->ShowTheWay();
  inputStruggleDetector->Restart();
}

Routine WordBuilderOnboardingController::OnOnboardingCorrectEvent() {
  inputStruggleDetector->ReportProgress();
  _handUI->Hide();
  co_await Seconds(_logic->SoundOutPick());
  if (_logic->isWordComplete()) {
    co_await AudioChannel::Say(_audio->onOnboardingEndVOX);
    _logic->BlowWordAway();
    co_await Seconds(_logic->data.roundTransitionDelay);
    LeaveOnBoardingStart();
  } else {
    co_await AudioChannel::Say(_audio->onOnboardingCorrectRoundVOX);
    _logic->SpawnHandCards();
    StartPrompt();
  }
}

}  // namespace Tandrel::WordBuilder
