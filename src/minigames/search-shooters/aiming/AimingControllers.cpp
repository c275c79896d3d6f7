#include "minigames/search-shooters/aiming/AimingControllers.h"

#include "app-frame/audio/AudioChannel.h"
#include "minigame/models/MinigameFlow.h"
#include "minigame/ui/MinigameAffirmationAudio.h"

namespace Tandrel::Aiming {

void AimingMinigameController::OnEnableModule() {
  RoundFlowController::OnEnableModule();
  ListenForAnswers(aiming->onCorrectTarget, aiming->onErrorTarget);
  Listen(aiming->onCloseMissTarget, &FlowController::CloseMissErrorEvent);
  Listen(aiming->onDiskExecute, &FlowController::LeavePrompt);
}

void AimingMinigameController::OnPromptVisit() {
  _inputCommitmentTracker->ForgetCommittedInput();
  RoundFlowController::OnPromptVisit();
}

void AimingMinigameController::OnPromptLeave() {
  RoundFlowController::OnPromptLeave();
  aiming->SetActiveInput(true);
}

void AimingMinigameController::OnStartErrorEvent() {
  aiming->SetActiveInput(false);
  const GameElementRef hit = aiming->hitTarget() ? aiming->hitTarget()->gameElement() : nullptr;
  if (!hit || !hit->audio) return;
  if (affirmationAudio) return affirmationAudio->HoldBack(baseAudio->SayAside({hit->audio}));

  // A narrated game has no affirmations: it answers an error with the recording of the first decoy.
  GameElementSet& decoys = roundElements.targets.front().decoys;
  if (const auto found = std::ranges::find(decoys, hit); found != decoys.end()) std::swap(*found, decoys[0]);
}

void AimingOnboardingController::OnEnableModule() {
  OnboardingFlowController::OnEnableModule();
  ListenForAnswers(aiming->onCorrectTarget, aiming->onErrorTarget);
  Listen(aiming->onCloseMissTarget, &FlowController::CloseMissErrorEvent);
  Listen(aiming->onDiskExecute, &FlowController::LeavePrompt);
}

void AimingOnboardingController::OnPromptLeave() {
  OnboardingFlowController::OnPromptLeave();
  AwaitShot();
}

Routine AimingOnboardingController::AwaitDemonstration() {
  aiming->SetActiveInput(false);
  coach->Stop();
  LeavePrompt();
  co_await While([this] { return flow->roundPrompt->isOnStack(); });
  aiming->SetActiveInput(false);  // the end of a prompt has opened it
  inputStruggleDetector->SetActive(false);
}

Routine AimingOnboardingController::ExplainAndDemonstrate(Ref<VOXAudioEvent> line,
                                                          float introductionSeconds) {
  AudioChannel::Play(line);
  co_await Seconds(introductionSeconds);
  co_await coach->Demonstrate(aiming->targets->targets().front());
  co_await AudioChannel::UntilSaid(line);
}

void AimingOnboardingController::AwaitShot() {
  // A finger that holds the disk has ended a visual prompt, and the watch begins when it lets go.
  if (!inputStruggleDetector->isInputActive()) inputStruggleDetector->Restart();
  aiming->SetActiveInput(true);
}

void AimingOnboardingController::OnAnswer() {
  StopOnboardingRoutine();
  inputStruggleDetector->SetActive(false);
  aiming->SetActiveInput(false);
}

}  // namespace Tandrel::Aiming
