#include "minigames/search-shooters/i-spy/DOvaControllers.h"

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"

namespace Tandrel::DOva {

void DOvaAffirmations::Play(AffirmationCorrectness correctness, const Ref<VOXAudioEvent>& voice) {
  onAffirmationPlayStart(correctness);
  _lastVoice = voice;
  AudioChannel::Play(voice, {this, [=, this] { onAffirmationPlayFinish(correctness); }});
}

void DOvaAffirmations::Skip() {
  if (const auto voice = std::exchange(_lastVoice, {})) voice->Skip();
}

void DOvaMinigameController::OnEnableModule() {
  RoundFlowController::OnEnableModule();
  ListenForAnswers(_logic->onCorrectEvent, _logic->onIncorrectEvent);
  Listen(_logic->onNoTargetHitClose, [this] { _affirmations->OnNoTargetHitClose(); });
  Listen(_logic->onNoTargetHitFar, [this] { _affirmations->OnNoTargetHitFar(); });
  Listen(_logic->onDecoyHitClose, [this] { _affirmations->OnDecoyHitClose(); });
  Listen(_logic->onDecoyHitFar, [this] { _affirmations->OnDecoyHitFar(); });
  Listen(lifecycle->onCorrectEvent, &DOvaMinigameController::OnCorrectEvent);
  Listen(_affirmations->onAffirmationPlayFinish, [this](AffirmationCorrectness correctness) {
    if (correctness == AffirmationCorrectness::Correct) OnFinishCorrectEvent();
  });
}

void DOvaMinigameController::OnGameStartVisit() {
  _isFirstRound = true;
  _diskUI->Hide();
  _doorTransition->Peep();
  AudioChannel::Play(FindVoice("dova.start.1"), {this, [this] { LeaveGameStart(); }});
}

Routine DOvaMinigameController::ChangeView() {
  _diskUI->Hide();  // it comes back when the round starts
  if (_isFirstRound) {
    co_await SetUpBehindDoors();
    co_await _doorTransition->OpenTransitionOnly();
  } else {
    co_await _doorTransition->TransitionRoutine(SetUpBehindDoors());
  }
  _isFirstRound = false;
  SpyForTarget();
  lifecycle->TaskSequenceStart(_logic->curRoundTargetCount());
  LeaveRoundSetup();
}

Routine DOvaMinigameController::SetUpBehindDoors() {
  while (_logic->contentProvider->isWaitingForRound()) co_await NextFrame();
  if (_logic->SetupRound()) co_return;

  if (_isFirstRound) {
    Log::Error(info->id + " has got no rounds to play");
    flow->Abandon();
  } else {
    SetGameEnd();
  }
  StopRoutine(_changeOfView);
}

void DOvaMinigameController::SpyForTarget() {
  _logic->SpyForTarget();
  roundElements.targets = {{_logic->data->currentTarget->gameElement(), {}}};
}

// The end of the praise chooses the next target, so it must come before the prompt takes its word.
void DOvaMinigameController::StartAudioPrompt() {
  _affirmations->Skip();
  RoundFlowController::StartAudioPrompt();
}

// The game has no tutorial, so the hand shows a child who hasn't searched yet where to begin.
void DOvaMinigameController::OnPromptLeave() {
  RoundFlowController::OnPromptLeave();
  _logic->SetActiveInput(true);
  if (!_inputCommitmentTracker->userHasCommittedAnInput()) _coach->PointAtDisks(3);
}

void DOvaMinigameController::OnCorrectEvent(bool isLastTaskInSequence) {
  if (isLastTaskInSequence) {
    _affirmations->OnCorrectLastTargetHit();
  } else {
    _affirmations->OnCorrectTargetHit();
  }
}

void DOvaMinigameController::OnFinishCorrectEvent() {
  if (isClosing()) return;
  if (_logic->isNextRound()) return LeaveRoundStart();
  SpyForTarget();
  StartPrompt();
}

void DOvaMinigameController::OnStartTimeoutEvent() {
  StopRoutine(_changeOfView);
  _logic->SetActiveInput(false);
  _coach->Stop();
}

// The task opens anew each time the question is repeated.
void DOvaGamingAdaptivenessDriver::OnEnableModule() {
  MinigameGamingAdaptivenessDriver::OnEnableModule();
  Listen(_lifecycle->onTaskStart, [this] {
    if (!_lifecycle->hasTaskStarted()) _searchBegan = Time::now();
  });
}

void DOvaGamingAdaptivenessDriver::InternalOnCorrectEvent() {
  constexpr double quick = 5.1, slow = 8.1;
  const double seconds = Time::now() - _searchBegan;
  if (seconds < quick) CorrectEvent();
  if (seconds > slow) ErrorEvent();
}

}  // namespace Tandrel::DOva
