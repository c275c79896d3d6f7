#include "minigames/search-shooters/supersearch/SuperSearchControllers.h"

#include "minigame/models/MinigameFlow.h"
#include "minigame/models/MinigameInfo.h"

namespace Tandrel::SuperSearch {

// Of the tutorials' first lines, before they tell how to aim.
static constexpr float introductionSeconds = 1.7f, soundIntroductionSeconds = 2.3f;

void SuperSearchMinigameController::OnEnableModule() {
  AimingMinigameController::OnEnableModule();
  Listen(flow->onInterrupted, [this](bool isInterrupted) {
    if (!flow->roundPrompt->isOnStack()) _logic->ShowTargets(!isInterrupted);
  });
}

void SuperSearchMinigameController::SetupRound() {
  _logic->SetupRound(roundElements);
  LeaveRoundSetup();
}

void SuperSearchMinigameController::OnStartAudioPrompt() {
  _logic->ShowTargets(true);
  _logic->SetActiveInput(false);
}

void SuperSearchMinigameController::OnStartVisualPrompt() {
  AimingMinigameController::OnStartVisualPrompt();
  _logic->ShowTargets(false);
  _logic->SetActiveInput(true);
}

void SuperSearchMinigameController::OnStartCorrectEvent() {
  AimingMinigameController::OnStartCorrectEvent();
  coach->Stop();
}

// A narrated game has no praise, so its picture would go before the child has seen it light up.
void SuperSearchMinigameController::OnFinishCorrectEvent() {
  After(affirmationAudio ? 0 : 1.2f, [this] {
    _logic->ShowTargets(false);
    LeaveRoundStart();
  });
}

// The hand comes after the input has opened: a finger that lies on a disk already would take it away.
void SuperSearchMinigameController::OnFinishErrorEvent() {
  if (isNarrative()) _logic->SetActiveInput(true);
  if (info->promptMode == MinigamePromptMode::Audio) coach->PointTarget();
  if (!isNarrative()) StartPrompt();
}

void SuperSearchOnboardingController::OnboardingStartVisit() {
  if (!StepRoundElements()) return;
  _logic->SetupRound(roundElements);
  StartOnboardingRoutine();
}

Routine SuperSearchOnboardingController::OnboardingTutorialRoutine() {
  co_await AwaitDemonstration();
  _logic->ShowTargets(true);
  _logic->StopShowRightTarget();
  co_await ExplainAndDemonstrate(_audio->onBoardingInstruction, introductionSeconds);
  _logic->StartShowRightTarget();
  StartPrompt();
}

void SuperSearchOnboardingController::OnFinishCorrectEvent() {
  After(EndOfFrame(), [this] { Conclude(_audio->onBoardingFinish); });
}

void SuperSearchOnboardingController::OnFinishErrorEvent() {
  coach->PointTarget();
  StartPrompt();
}

void SoundSearchOnboardingController::OnEnableModule() {
  OnboardingFlowController::OnEnableModule();
  Listen(_logic->onCorrectTarget, &SoundSearchOnboardingController::OnCorrectOnboardingRound);
  Listen(_logic->onErrorTarget, [this] { StartRoutine(Correct(_audio->onboardingMiss)); });
  Listen(_logic->onCloseMissTarget, [this] { StartRoutine(Correct(_audio->onboardingCloseMiss)); });
}

Routine SoundSearchOnboardingController::OnboardingTutorialRoutine() {
  co_await AwaitDemonstration();
  _logic->SetupRound(onboardingRound);
  _logic->ShowTargets(true);
  _logic->StopShowRightTarget();
  co_await ExplainAndDemonstrate(_audio->welcome, soundIntroductionSeconds);
  _logic->StartShowRightTarget();
  StartPrompt();
}

void SoundSearchOnboardingController::StartAudioPrompt() {
  _logic->SetActiveInput(false);
  AudioChannel::Play(_audio->onboardingQuestion, {this, &FlowController::LeavePrompt});
}

void SoundSearchOnboardingController::OnCorrectOnboardingRound() {
  inputStruggleDetector->SetActive(false);
  Conclude(_audio->onboardingFinish);
}

Routine SoundSearchOnboardingController::Correct(Ref<VOXAudioEvent> line) {
  inputStruggleDetector->SetActive(false);
  co_await AudioChannel::Say(line);
  AwaitShot();
  coach->PointTarget();
}

}  // namespace Tandrel::SuperSearch
