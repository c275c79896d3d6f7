#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Tandrel {

/// A glove in the play field that glides along a way, to show how it is traced.
class TutorialHandController : public Component {
 public:
  TutorialHandController();

  Easing movementEasing = EaseType::EaseInOutSine;  ///< Of each leg.
  float movementDuration = 2;                       ///< Of the whole way.
  float pauseBetweenLoopDuration = .5f;

  void Drag(std::vector<Vec3> targetPositions, bool shouldLoop = true);
  void Drag(std::vector<Vec3> targetPositions, float totalDuration, bool shouldLoop = true);
  void Stop();
  bool isPlaying() const { return _routine && _routine->isRunning(); }

 private:
  Routine Glide(std::vector<Vec3> way, float seconds, bool shouldLoop);

  RoutineHandle _routine;
};

}  // namespace Tandrel
