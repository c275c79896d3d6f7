#include "minigames/search-shooters/pancakes/DorezEdovaGameLogic.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "foundation/movement/Gestures.h"
#include "minigame/framework/motion/FieldLayer.h"

namespace Tandrel::DorezEdova {

static constexpr Vec3 obstaclePoint{0, 3.5f};

void DorezEdovaGameLogic::OnEnableModule() {
  ConveyorGameLogic::OnEnableModule();
  Listen(_adaptiveness->onAdaptivenessValueChanged, &DorezEdovaGameLogic::UpdateConveyorSpeedFactor);
  Listen(onDiskUp, [this] { AudioChannel::Play(_audio->shoot); });
  StopRoutine(_tossing);
  _tossing = StartRoutine(TossInTurn());
}

void DorezEdovaGameLogic::SetupGame() {
  _shouldVarySpeed = _complexity->index() >= MinigameComplexity::Tricky;
  _isTargetSpinning = _complexity->index() == MinigameComplexity::Crazy;
  if (_shouldVarySpeed) _obstacles->Spawn({obstaclePoint});
  UpdateConveyorSpeedFactor();
}

float DorezEdovaGameLogic::speed() const {
  return _complexity->SpeedAtMost(data.topSpeedAtFun, data.targetSpeed.value());
}

void DorezEdovaGameLogic::UpdateConveyorSpeedFactor() {
  for (const Ref<ConveyorLayer>& conveyor : targetConveyors) conveyor->speedFactor(speed());
}

// All arcs begin in the pan: conveyors that kept their own time would send two words off on top of each
// other.
Routine DorezEdovaGameLogic::TossInTurn() {
  for (size_t turn = 0;; ++turn) {
    const int before = _tossCount;
    targetConveyors[turn % targetConveyors.size()]->SpawnObject();
    co_await NextFrame();
    if (_tossCount != before) co_await Seconds(data.tossInterval / speed());
  }
}

void DorezEdovaGameLogic::OnTargetConveyorObjectSetup(const Ref<ConveyorObject>& rider) {
  const Ref<FieldObject> thrown = As<FieldObject>(rider);
  thrown->isSpinning = _isTargetSpinning;
  thrown->spinSpeedMultiplier = data.spinSpeedMultiplier();
  if (_shouldVarySpeed) thrown->speedFactor *= data.speedMultiplier();

  ++_tossCount;
  _lastTossed = rider->Get<Pancake>();
  onTossed();
}

void DorezEdovaGameLogic::OnBulletHit(const BulletHitResult& result) {
  if (!result.hits.empty()) AudioChannel::Play(_audio->hit);
  for (const Ref<SceneObject>& hit : result.hits) {
    if (hit->Get<Pancake>()) continue;
    AudioChannel::Play(FindEffect("dorezedova-bell"));
    Gestures::Bump(*hit, .8f, .1f);
  }
  Judge(result.hits, result.impactPoint);

  const Ref<Pancake> pancake = As<Pancake>(hitTarget());
  if (!pancake) return;
  if (pancake->isRightTarget) {
    TakeOffConveyor(pancake);
    pancake->Spread(result.bullet->Get<Sprite>()->color);
    onJammed(pancake);
  } else {
    pancake->Giggle();
    AudioChannel::Play(FindEffect("aiming-giggle"));
  }
}

}  // namespace Tandrel::DorezEdova
