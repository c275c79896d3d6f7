#pragma once

#include "minigame/framework/MinigameModule.h"
#include "minigame/ui/tutorial/TutorialHandController.h"

namespace Tandrel {

/// Helps a child who is stuck with a hand in the play field, which is seen only while it shows something.
class MinigameGuide : public MinigameModule {
 public:
  const Ref<TutorialHandController> helperHand = Add<TutorialHandController>();
  Vec3 helperHandOffset;  ///< Added to the position of a target that the hand points at.
  bool isHideHelperHandOnStart = true;

  /// Without `totalDuration`, the drag takes the hand's `movementDuration`.
  void StartDrag(std::vector<Vec3> targetPositions, bool shouldLoop = true);
  void StartDrag(std::vector<Vec3> targetPositions, float totalDuration, bool shouldLoop = true);
  void StopDrag();
  /// `duration` is counted in frames: each unpaused frame counts as one physics step.
  void StartPointTarget(const Ref<SceneObject>& target, float duration);
  void StopPointTarget();
  void ShowHelperHand() { helperHand->SetActive(true); }
  void HideHelperHand() { helperHand->SetActive(false); }

 private:
  void OnFirstFrame() override;
  Routine PointAt(Ref<SceneObject> target, float duration);

  RoutineHandle _pointing;
};

}  // namespace Tandrel
