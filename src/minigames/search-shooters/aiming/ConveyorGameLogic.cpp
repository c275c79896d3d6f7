#include "minigames/search-shooters/aiming/ConveyorGameLogic.h"

#include "engine/drawing/Sprite.h"
#include "foundation/collections/ListExtensions.h"
#include "foundation/movement/Sway.h"

namespace Tandrel::Aiming {

static bool LookAlike(const GameElement& one, const GameElement& other) {
  if (one.image || other.image) return one.image == other.image && one.imageColor == other.imageColor;
  return one.gPCText.text() == other.gPCText.text();
}

void ConveyorTarget::AddGlow(float size) {
  const auto halo = Add<Sprite>("halo", size);
  halo->order = -1;
  _glow = halo->object();
}

void ConveyorTarget::OnLateFrame() {
  GameTarget::OnLateFrame();
  _glow->SetActive(isGlowing);
  if (isGlowing) _glow->localScale(1 + .07f * Sway(6));
}

void ConveyorGameLogic::OnEnableModule() {
  AimingGameLogic::OnEnableModule();
  Listen(gun->value()->onBulletHit, &ConveyorGameLogic::OnBulletHit);
  Listen(onCorrectTarget, [this] { SetGlowing(false); });
  for (const Ref<ConveyorLayer>& conveyor : targetConveyors) {
    Listen(conveyor->onConveyorObjectSetup, &ConveyorGameLogic::OnTargetConveyorObjectSetup);
    Listen(conveyor->onConveyorObjectReachEndPoint, &ConveyorGameLogic::OnTargetConveyorObjectReachEndPoint);
  }
}

void ConveyorGameLogic::SpawnTargetsOnConveyor(const RoundElements& roundElements) {
  RetireRound();
  const GameElement& asked = *First(roundElements.targets).target;
  for (const Ref<GameTarget>& earlier : targets->allTargets()) {
    earlier->isRightTarget = LookAlike(*earlier->gameElement(), asked);
  }
  targets->Spawn(roundElements, [this](GameTarget& target) {
    _roundTargets.push_back(target);
    if (const auto rider = target.Get<ConveyorObject>()) RandomItem(targetConveyors)->Add(rider);
  });
}

void ConveyorGameLogic::RetireRound() {
  for (const Ref<GameTarget>& target : std::exchange(_roundTargets, {})) {
    if (target && !target->object().activeSelf()) Despawn(target);  // it is parked between two passes
  }
}

void ConveyorGameLogic::ClearTargetsOnConveyor() {
  for (const Ref<GameTarget>& target : targets->allTargets()) Despawn(target);
  _roundTargets.clear();
}

void ConveyorGameLogic::PutRightFirst() {
  for (const Ref<GameTarget>& right : targets->targets()) {
    for (const Ref<ConveyorLayer>& conveyor : targetConveyors)
      conveyor->PutFirst(right->Get<ConveyorObject>());
  }
}

void ConveyorGameLogic::ShowTheWay() {
  _lifecycle->MarkAnswerShown();
  SetGlowing(true);
}

void ConveyorGameLogic::SetGlowing(bool value) {
  for (const Ref<GameTarget>& right : targets->targets()) As<ConveyorTarget>(right)->isGlowing = value;
}

void ConveyorGameLogic::OnTargetConveyorObjectReachEndPoint(const Ref<ConveyorObject>& rider) {
  const Ref<GameTarget> target = rider->Get<GameTarget>();
  if (!Contains(_roundTargets, target)) Despawn(target);
}

void ConveyorGameLogic::TakeOffConveyor(const Ref<GameTarget>& target) {
  for (const Ref<ConveyorLayer>& conveyor : targetConveyors) conveyor->Remove(target->Get<ConveyorObject>());
}

void ConveyorGameLogic::Despawn(const Ref<GameTarget>& target) {
  TakeOffConveyor(target);
  targets->Despawn(target);
}

}  // namespace Tandrel::Aiming
