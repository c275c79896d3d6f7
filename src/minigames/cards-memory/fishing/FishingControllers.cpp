#include "minigames/cards-memory/fishing/FishingControllers.h"

#include "app-frame/audio/AudioChannel.h"
#include "engine/drawing/SkeletonAnimation.h"
#include "engine/drawing/Units.h"
#include "foundation/collections/ListExtensions.h"
#include "minigames/cards-memory/fishing/Motions.h"

namespace Tandrel::Fishing {

static constexpr size_t glassSpotlight = 0;

template <class Controller>
void FishingController<Controller>::OnEnableModule() {
  Controller::OnEnableModule();
  this->ListenForAnswers(logic->onCorrectTarget, logic->onErrorTarget);
  this->Listen(logic->onFishTouched, [this] { PointAtDisks(2); });
  this->Listen(diskUI->onDown, [this] { handUI->StopAll(); });
  this->Listen(diskUI->onUp, [this] { this->AtEndOfFrame([this] { OnLetGo(); }); });
}

template <class Controller>
InputOrientation FishingController<Controller>::side() const {
  return diskUI->orientatedInput() ? diskUI->orientation() : InputOrientation::Right;
}

template <class Controller>
void FishingController<Controller>::OnAnswer() {
  _emptyCasts = 0;
  logic->SetInteractable(false);
}

// After three empty casts in a row the hand shows the slide, sooner than the struggle detector asks for it.
template <class Controller>
void FishingController<Controller>::OnLetGo() {
  if (!diskUI->canvasGroup()->interactable() || ++_emptyCasts < 3) return;
  ShowSlide();
  if (_emptyCasts % 3 == 0 && !audio->keepSliding->isPlaying()) AudioChannel::Play(audio->keepSliding);
}

template <class Controller>
void FishingController<Controller>::ShowSlide() {
  handUI->ShowDrag(diskUI->orientationLookup[side()], Mark::InWorld({0, -2.6f}), 2, 1.8f,
                   {this, [this] { handUI->StopAll(); }});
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
  LureFishFromTheDisk();
  AudioChannel::Play(audio->onBoardingStartVOX, {this, &OnboardingFlowController::StartOnboardingRoutine});
}

void FishingOnboardingController::OnboardingEndVisit() {
  logic->data.fishBoidsController->lure.reset();
  logic->CleanupGame();
}

// Keeps the shoal on the side away from the disk, so that the hand's slide to a fish is long enough to be
// seen.
void FishingOnboardingController::LureFishFromTheDisk() {
  logic->data.fishBoidsController->lure = Vec2{side() == InputOrientation::Right ? -4.f : 4.f, .5f};
}

Routine FishingOnboardingController::OnboardingTutorialRoutine() {
  if (logic->hasCaughtAllFish()) co_return;
  logic->SetInteractable(false);
  co_await NextFrame();
  AudioChannel::Play(audio->onBoardingInstructionsVOX);
  LureFishFromTheDisk();
  LightUp();
  PointAtDisks(2.5f);
  co_await Seconds(2.6f);

  std::vector<Ref<Fish>> wanted = logic->fishes();
  std::erase_if(wanted, [](const Ref<Fish>& fish) { return !fish->isRightTarget; });
  co_await ShowHowToAim(wanted);
  for (size_t i = 0; i < wanted.size(); ++i) handUI->hand(i).StartFollow(handUI->WithOffset(wanted[i]));
  co_await Seconds(1.5f);
  co_await AudioChannel::UntilSaid(audio->onBoardingInstructionsVOX);

  _spotlightUI->Hide();
  handUI->Hide();
  lifecycle->TaskSequenceStart(logic->taskSequenceCount());
  StartPrompt();
  co_await While([this] { return !diskUI->canvasGroup()->interactable(); });
  PointAtDisks(3);
}

void FishingOnboardingController::OnFinishAudioPrompt() { inputStruggleDetector->Restart(); }

// The tutorial's end takes its fish away, and one that is on the rod has to land first.
void FishingOnboardingController::OnNoProgress() {
  After(While([this] { return _rod->isCarrying(); }), [this] { OnboardingFlowController::OnNoProgress(); });
}

void FishingOnboardingController::LightUp() {
  _spotlightUI->Show();
  size_t spotlight = glassSpotlight + 1;
  _spotlightUI->StartFollow(spotlight++, _boat->sail);
  for (const Ref<Fish>& fish : logic->fishes()) {
    if (fish->enabled()) _spotlightUI->StartFollow(spotlight++, fish);
  }
  for (const Ref<DiskUI>& disk : diskUI->disks()) _spotlightUI->Point(spotlight++, disk);
}

Routine FishingOnboardingController::ShowHowToAim(std::vector<Ref<Fish>> wanted) {
  const Vec3 disk = Vec3(*Mark(diskUI->orientationLookup[side()]).place()) / canvasUnitsPerFieldUnit;
  // Prefers a far fish, which shows a long slide, and a high one, under which the whole hand is on screen.
  const Ref<Fish> fish = SelectHeaviestItem(wanted, [&](const Ref<Fish>& each) {
    const Vec3 place = each->object().position();
    return std::abs(place.x - disk.x) + 2 * place.y;
  });
  co_await EaseMachine{{}, 2.8f}.Play([&](float share) {
    const Vec3 grip =
        fish->object().position() + DiskFishingMechanic::GripOf(side()) / canvasUnitsPerFieldUnit;
    const Vec3 finger = Blend(disk, grip, Eased(EaseType::EaseInOutSine, Clamp01(share * 1.5f)));
    handUI->hand().Point(Mark::InWorld(finger));
    _spotlightUI->Point(glassSpotlight, Mark::InWorld(_mechanic->ShowGlass(side(), finger)));
  });
  _mechanic->HideGlass(side());
  _spotlightUI->Stop(glassSpotlight);
}

void FishingOnboardingController::OnCatchComplete() {
  logic->NextRoundDelayedTransition({this, [this] { Conclude(audio->onBoardingEndVOX); }});
}

void FishingPlayerAnimatorController::OnEnableModule() {
  Listen(_flow->entry->onVisit, [this] { _boat->SailIn(); });
  Listen(_rod->onRodCast, [this] { Play("Cast"); });
  Listen(_rod->onHookOnPointer, [this] { _boat->angler->SetAnimation("Idle", true); });
  Listen(_rod->onRodReel, [this] { _boat->angler->SetAnimation("Reel", true); });
  Listen(_rod->onHookBackToRodStartPoint,
         [this] { Play(_logic->hasCaughtAllFish() ? "Pull_LowKey" : "Pull"); });
}

void FishingPlayerAnimatorController::Play(const char* animation) { _boat->angler->Act(animation, "Idle"); }

}  // namespace Tandrel::Fishing
