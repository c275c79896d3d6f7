#include "minigames/cards-memory/fishing/FishingControllers.h"

#include "app-frame/audio/AudioChannel.h"
#include "engine/drawing/SkeletonAnimation.h"

namespace Tandrel::Fishing {

template <class Controller>
void FishingController<Controller>::OnEnableModule() {
  Controller::OnEnableModule();
  this->Listen(logic->OnCorrectTarget, &FlowController::CorrectEvent);
  this->Listen(logic->OnErrorTarget, &FlowController::ErrorEvent);
}

template <class Controller>
void FishingController<Controller>::OnPromptVisit() {
  Controller::OnPromptVisit();
  logic->SetInteractable(false);
}

template <class Controller>
void FishingController<Controller>::OnPromptLeave() {
  Controller::OnPromptLeave();
  logic->SetInteractable(true);
  logic->ShowTheWay();
}

template <class Controller>
void FishingController<Controller>::OnFinishCorrectEvent() {
  if (logic->hasCaughtAllFish()) return OnCatchComplete();
  this->AtEndOfFrame([this] { this->TaskStartEvent(); });
  logic->SetInteractable(true);
}

template class FishingController<RoundFlowController>;
template class FishingController<OnboardingFlowController>;

void FishingMinigameController::OnEnableModule() {
  FishingController::OnEnableModule();
  Listen(flow->onInterrupted, [this](bool isInterrupted) { logic->ShowFishes(!isInterrupted); });
}

void FishingMinigameController::OnGameStartVisit() {
  logic->SetupComplexity();
  LeaveGameStart();
}

void FishingMinigameController::SetupRound() {
  logic->SetupRound(roundElements);
  _hud->SetPromptButtonActive(true);
  LeaveRoundSetup();
}

// The last catch of the game is celebrated like any other.
void FishingMinigameController::OnCatchComplete() {
  _hud->SetPromptButtonActive(false);
  logic->NextRoundDelayedTransition({this, [this] {
                                       if (isClosing()) flow->isLastRound = true;
                                       LeaveRoundStart();
                                     }});
}

void FishingOnboardingController::OnboardingStartVisit() {
  if (!StepRoundElements()) return;
  logic->SetupRound(roundElements);
  logic->SetInteractable(false);
  AudioChannel::Play(_audio->onBoardingStartVOX, {this, &OnboardingFlowController::StartOnboardingRoutine});
}

std::vector<Ref<DiskUI>> FishingOnboardingController::activeDisks() const {
  std::vector<Ref<DiskUI>> disks;
  for (const auto& [side, disk] : _diskUI->orientationLookup) {
    if (disk->object().activeSelf()) disks.push_back(disk);
  }
  return disks;
}

Routine FishingOnboardingController::OnboardingTutorialRoutine() {
  if (logic->hasCaughtAllFish()) co_return;
  logic->SetInteractable(false);
  co_await NextFrame();
  inputStruggleDetector->SetActive(false);
  AudioChannel::Play(_audio->onBoardingInstructionsVOX);
  _spotlightUI->Show();
  _handUI->Show();

  const std::vector<Ref<DiskUI>> disks = activeDisks();
  std::vector<Ref<Fish>> wanted;
  size_t spotlight = 0;
  for (const Ref<Fish>& fish : logic->fishes()) {
    if (fish->enabled()) _spotlightUI->StartFollow(spotlight++, fish);
    if (fish->isRightTarget) wanted.push_back(fish);
  }
  for (size_t i = 0; i < disks.size(); ++i) {
    _spotlightUI->Point(spotlight++, disks[i]);
    _handUI->hand(i).StartPoint(disks[i]);
  }
  co_await Seconds(3);
  for (size_t i = 0; i < disks.size(); ++i) {
    _handUI->hand(i).StartMove(disks[i], _handUI->WithOffset(wanted[i % wanted.size()]), 1, 2);
  }
  co_await Seconds(2);
  _handUI->StopAll();
  for (size_t i = 0; i < wanted.size(); ++i) _handUI->hand(i).StartFollow(_handUI->WithOffset(wanted[i]));
  co_await Seconds(1.5f);
  co_await While([this] { return _audio->onBoardingInstructionsVOX->isPlaying(); });

  _spotlightUI->Hide();
  _handUI->Hide();
  lifecycle->TaskSequenceStart(logic->taskSequenceCount());
  StartPrompt();
  co_await While([this] { return !lifecycle->hasTaskStarted() || flow->roundPrompt->isOnStack(); });
  inputStruggleDetector->Resetup();
  inputStruggleDetector->SetActive(true);
}

void FishingOnboardingController::OnCatchComplete() {
  logic->NextRoundDelayedTransition({this, [this] {
                                       AudioChannel::Play(
                                           _audio->onBoardingEndVOX,
                                           {this, &OnboardingFlowController::LeaveOnBoardingStart});
                                     }});
}

void FishingPlayerAnimatorController::OnEnableModule() {
  Listen(_flow->entry->onVisit, [this] { _boat->SailIn(); });
  Listen(_rod->OnRodCast, [this] { Play("Cast"); });
  Listen(_rod->OnHookOnPointer, [this] { _boat->angler->SetAnimation("Idle", true); });
  Listen(_rod->OnRodReel, [this] { _boat->angler->SetAnimation("Reel", true); });
  Listen(_rod->OnHookBackToRodStartPoint,
         [this] { Play(_logic->hasCaughtAllFish() ? "Pull_LowKey" : "Pull"); });
}

void FishingPlayerAnimatorController::Play(const char* animation) {
  _boat->angler->SetAnimation(animation);
  _boat->angler->AddAnimation("Idle", true);
}

}  // namespace Tandrel::Fishing
