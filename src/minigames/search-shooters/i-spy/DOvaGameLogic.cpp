#include "minigames/search-shooters/i-spy/DOvaGameLogic.h"

#include "engine/core/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/View.h"

namespace Tandrel::DOva {

void DOvaGameLogic::OnEnableModule() {
  AimingGameLogic::OnEnableModule();
  Listen(_spyglass->value()->onTargetSearch, &DOvaGameLogic::OnTargetSearch);
  Listen(onCorrectTarget, &DOvaGameLogic::OnFound);
  Listen(onErrorTarget, &DOvaGameLogic::OnMissed);
}

bool DOvaGameLogic::isNextRound() const {
  return _curTargets.size() < 3 || data->currentRoundsTargetNumber >= data->subRoundsCount;
}

bool DOvaGameLogic::SetupRound() {
  const std::optional<RoundElements> round = contentProvider->GetNextRoundElements();
  if (!round) return false;
  _curView = round->view;
  _curTargets = round->targets;
  _curRoundTargetCount = int(_curTargets.size());
  data->currentRoundsTargetNumber = 0;

  SceneObject& camera = Camera::main()->object();
  camera.position(_curView->object().position());
  camera.rotation(_curView->object().rotation());
  data->environment->HideTargets();
  for (const Ref<DOvaGameTarget>& target : _curTargets) {
    target->RotateTowardsView(_curView->object());
    target->SetActive(true);
  }
  onRoundSetUp(*_curView);
  return true;
}

void DOvaGameLogic::SpyForTarget() {
  ++data->currentRoundsTargetNumber;
  _hasHandHelped = false;
  _isSearching = true;
  const auto chosen = _curTargets.begin() + Random::Range(0, int(_curTargets.size()));
  data->currentTarget = *chosen;
  data->currentTarget->isRightTarget = true;
  _curTargets.erase(chosen);
}

void DOvaGameLogic::OnTargetSearch(const SpyglassHit& hitInfo) {
  if (!_isSearching) return;
  _searchPoint = hitInfo.searchPoint.xy();
  Judge(hitInfo.hits);
}

void DOvaGameLogic::OnFound() {
  const int points = _hasHandHelped ? 1 : _curView->DifficultyOf(data->currentTarget);
  _isSearching = data->currentTarget->isRightTarget = false;
  onCorrectEvent();
  _scorer->CustomScoreIncrease(points);
}

// Close and far are measured on the screen, so that depth doesn't count.
void DOvaGameLogic::OnMissed() {
  const std::optional<Vec2> seen = View::Current().Flatten(data->currentTarget->object().position());
  const bool isClose = seen && Length(*seen - _searchPoint) <= 4 * _spyglass->value()->searchRadius;
  const Event<>& close = hitTarget() ? onDecoyHitClose : onNoTargetHitClose;
  const Event<>& far = hitTarget() ? onDecoyHitFar : onNoTargetHitFar;
  (isClose ? close : far)();

  _handUI->PointAt({_handUI->WithOffset(data->currentTarget)}, 3);
  _lifecycle->MarkAnswerShown();
  _hasHandHelped = true;
  onIncorrectEvent();
}

void DOvaSpyglassMechanic::OnRelease(LollipopUI& lollipop, InputOrientation) {
  _spyglass->value()->Find3D(lollipop.reticleWorldPosition(), lollipop.hits());
}

}  // namespace Tandrel::DOva
