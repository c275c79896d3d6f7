#include "minigames/search-shooters/aiming/AimingGameLogic.h"

#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

namespace Tandrel::Aiming {

static constexpr float closeMissRadius = 2.5f;
static constexpr float longestTap = .5f;  // seconds; a child's tap often outlasts the disk's arming

static Ref<GameTarget> TargetAmong(const std::vector<Ref<SceneObject>>& hits) {
  Ref<GameTarget> first;
  for (const Ref<SceneObject>& hit : hits) {
    const Ref<GameTarget> target = hit ? hit->Get<GameTarget>() : nullptr;
    if (target && target->isRightTarget) return target;
    if (!first) first = target;
  }
  return first;
}

void AimingGameLogic::OnEnableModule() {
  Listen(diskUI->onDown, [this] { _heldSince = Time::now(); });
  Listen(diskUI->onExecute, &AimingGameLogic::OnDiskUIExecute);
  Listen(diskUI->onUp, &AimingGameLogic::OnDiskUIUp);
  Listen(diskUI->onCutOff, [this] { _isReadyToFire = false; });
}

void AimingGameLogic::SetActiveInput(bool value) {
  diskUI->canvasGroup()->interactable(value);
  _hudUI->SetPromptButtonInteractable(value);
  _hudUI->SetHelpButtonInteractable(value);
  if (value) diskUI->TakeRestingFingers();
}

void AimingGameLogic::OnDiskUIExecute(Pointer& finger) {
  _isReadyToFire = true;
  onDiskExecute(finger);
}

void AimingGameLogic::OnDiskUIUp(Pointer& finger) {
  _wasAimed = finger.hasSlid();
  if (!std::exchange(_isReadyToFire, false) || (diskUI->needsSlide && !_wasAimed)) return onFumble();
  _wasTapped = !_wasAimed && Time::now() - _heldSince < longestTap;
  _inputCommitmentTracker->CommitInput();
  SetActiveInput(false);
  onDiskUp(finger);
}

bool AimingGameLogic::IsCloseMiss(Vec3 hitPoint) const {
  return std::ranges::any_of(
      Physics::OverlapCircle(hitPoint.xy(), closeMissRadius),
      [](const Ref<Collider>& collider) { return MinigameTargets::IsCorrectTarget(collider->object()); });
}

void AimingGameLogic::Judge(const std::vector<Ref<SceneObject>>& hits, std::optional<Vec3> hitPoint) {
  _hitTarget = _wasTapped ? nullptr : TargetAmong(hits);
  if (_hitTarget && _hitTarget->isRightTarget) {
    if (_vfxPlayer) _vfxPlayer->CorrectEvent(_hitTarget->object().position());
    onCorrectTarget();
  } else if (!_hitTarget && !_wasAimed) {
    SetActiveInput(true);
    onFumble();
  } else if (hits.empty() && hitPoint && IsCloseMiss(*hitPoint)) {
    onCloseMissTarget();
  } else {
    onErrorTarget();
  }
}

}  // namespace Tandrel::Aiming
