#include "minigames/cards-memory/fishing/FishingGameLogic.h"

#include "app-frame/audio/AudioChannel.h"
#include "foundation/collections/ListExtensions.h"
#include "minigame/ui/SoundingOut.h"

namespace Tandrel::Fishing {

void FishingGameLogic::OnEnableModule() {
  Listen(_rod->onHookFish, &FishingGameLogic::OnHookFish);
  Listen(_rod->onThrowHookedFish, &FishingGameLogic::OnThrowHookedFish);
}

void FishingGameLogic::SetupComplexity() {
  if (data.complexityIndex > 0) _obstacles->Spawn({Vec3()});
}

void FishingGameLogic::SetInteractable(bool value) {
  const bool isOpen = value && !hasCaughtAllFish();
  _diskUI->shouldInputStayDisabled = !isOpen;
  _diskUI->canvasGroup()->interactable(isOpen);
  if (isOpen) _diskUI->TakeRestingFingers();
}

void FishingGameLogic::CleanupFishes() {
  for (const Ref<Fish>& fish : std::exchange(_fishes, {})) {
    data.fishBoidsController->RemoveBoid(fish->boid);
    targets->Despawn(fish);
  }
}

void FishingGameLogic::CleanupGame() {
  CleanupFishes();
  _obstacles->DespawnAll();
}

void FishingGameLogic::ReleaseFishes(const GameElement& wanted) {
  _taskSequenceCount = int(targets->targets().size());
  boat->Prepare(_taskSequenceCount, wanted);

  std::array colors{0xFF8A7A_rgb, 0xFFC94A_rgb, 0x8FD46A_rgb, 0xB79AEC_rgb,
                    0xFF9AC0_rgb, 0xFF9A5C_rgb, 0x8FB4FF_rgb};
  Random::Shuffle(colors);
  for (const Ref<GameTarget>& target : targets->allTargets()) {
    const Ref<Fish> fish = target->Get<Fish>();
    fish->object().position(FindRoom());
    fish->object().SetParent(data.fishBoidsController->object());
    fish->body->color(colors[_fishes.size() % colors.size()]);
    fish->orientation->Head(Random::Value() < .5f);
    fish->Emerge();
    fish->onTouched += {this, [=, this] { OnTouchFish(*fish); }};
    data.fishBoidsController->AddBoid(fish->boid);
    _fishes.push_back(fish);
  }
  StopRoutine(_entryRoutine);
  _entryRoutine = StartRoutine(FishEntrySpeedControlRoutine());
}

// Tries a few random places, and returns the one that is farthest from the other fish.
Vec2 FishingGameLogic::FindRoom() const {
  std::array<Vec2, 12> places;
  for (Vec2& place : places)
    place = data.fishBoidsController->bounds().At({Random::Value(), Random::Value()});
  return SelectHeaviestItem(places, [this](Vec2 place) {
    float room = INFINITY;
    for (const Ref<Fish>& fish : _fishes)
      room = std::min(room, Length(fish->object().position().xy() - place));
    return room;
  });
}

Routine FishingGameLogic::FishEntrySpeedControlRoutine() {
  data.fishBoidsController->velocity = data.fishSpawnEntrySpeed;
  co_await Seconds(data.fishSpawnEntryDuration);
  data.fishBoidsController->velocity =
      data.fishSpeed.value() + data.speedPerComplexity * data.complexityIndex;
}

void FishingGameLogic::OnHookFish(Ref<Fish> fish) {
  data.fishBoidsController->RemoveBoid(fish->boid);
  const std::optional<int> boatPositionIndex = Judge(*fish);
  if (boatPositionIndex) {
    --_taskSequenceCount;
    onCorrectTarget();
  } else {
    onErrorTarget();
  }
  _rod->StoreHookedFish(boatPositionIndex);
}

void FishingGameLogic::OnThrowHookedFish(Ref<Fish> fish) {
  data.fishBoidsController->AddBoid(fish->boid);
  fish->enabled(true);
}

void FishingGameLogic::OnTouchFish(const Fish& fish) {
  if (!_diskUI->canvasGroup()->interactable()) return;
  fish.body->ShakeHead();
  if (!fish.piece() || audio->SayAside({SoundOf(fish.piece()->phoneme)}) == 0)
    AudioChannel::Play(FindEffect("pop"));
  onFishTouched();
}

void FishingGameLogic::NextRoundDelayedTransition(Event<> onComplete) {
  SetInteractable(false);
  _onTransitionComplete = std::move(onComplete);
  if (!_nextRoundRoutine || !_nextRoundRoutine->isRunning()) _nextRoundRoutine = StartRoutine(Transition());
}

Routine FishingGameLogic::Transition() {
  co_await While([this] { return _rod->isCarrying(); });
  for (const Ref<Fish>& fish : _fishes) {
    if (fish->enabled()) fish->Vanish();
  }
  co_await Review();
  AudioChannel::Play(FindEffect("star"));
  boat->Celebrate();
  co_await Seconds(data.transitionDelayAmount);
  std::exchange(_onTransitionComplete, {})();
}

void FunFishingGameLogic::SetupRound(const RoundElements& round) {
  CleanupFishes();
  targets->Spawn(data.fishCountPerRound.value());
  targets->SetAllTargetsValid(true);
  ReleaseFishes(*First(round.targets).target);
}

}  // namespace Tandrel::Fishing
