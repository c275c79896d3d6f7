#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Tandrel {

/// A hand in the play field that glides along a row of positions, to show how a way is traced.
class TutorialHandController : public Component {
 public:
  TutorialHandController();

  Easing movementEasing = EaseType::EaseInOutSine;  ///< Applied to each leg of the way.
  float movementDuration = 2;                       ///< The seconds for the whole way.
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
