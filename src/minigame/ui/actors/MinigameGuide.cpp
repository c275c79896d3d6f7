#include "minigame/ui/actors/MinigameGuide.h"

#include "engine/core/Time.h"

namespace Tandrel {

void MinigameGuide::OnFirstFrame() {
  if (isHideHelperHandOnStart) HideHelperHand();
}

void MinigameGuide::StartDrag(std::vector<Vec3> targetPositions, bool shouldLoop) {
  StartDrag(std::move(targetPositions), helperHand->movementDuration, shouldLoop);
}

void MinigameGuide::StartDrag(std::vector<Vec3> targetPositions, float totalDuration, bool shouldLoop) {
  StopPointTarget();
  ShowHelperHand();
  helperHand->Drag(std::move(targetPositions), totalDuration, shouldLoop);
}

void MinigameGuide::StopDrag() {
  helperHand->Stop();
  HideHelperHand();
}

void MinigameGuide::StartPointTarget(const Ref<SceneObject>& target, float duration) {
  StopPointTarget();
  _pointing = StartRoutine(PointAt(target, duration));
}

void MinigameGuide::StopPointTarget() {
  StopRoutine(_pointing);
  HideHelperHand();
}

Routine MinigameGuide::PointAt(Ref<SceneObject> target, float duration) {
  ShowHelperHand();
  for (int frame = 0; target && frame * Time::fixedDelta < duration;) {
    helperHand->object().position(target->position() + helperHandOffset);
    co_await NextFrame();
    if (Time::delta() > 0) ++frame;
  }
  HideHelperHand();
}

}  // namespace Tandrel
