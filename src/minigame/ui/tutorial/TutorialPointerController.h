#pragma once

#include "minigame/ui/tutorial/Mark.h"

namespace Tandrel {

/// Has pointers bob towards their targets: in, out, a rest, and again. It belongs in the middle of a canvas.
class TutorialPointerController : public Component {
 public:
  Easing pointEasing = EaseType::EaseInOutSine;
  float pointingDuration = .4f;  ///< The seconds that a pointer takes to reach its target.
  float pauseBetweenLoopDuration = .2f;
  Vec2 pointingOffset;  ///< The offset from a target to where its pointer rests.

  /// Makes a pointer below the given object. By default the pointers are hands, which `Stop` destroys.
  std::function<Ref<SceneObject>(SceneObject& parent)> spawnPointer;
  Event<Ref<SceneObject>> onDespawnPointer;

  void Point(const Mark& target, bool shouldLoop) { Point(std::vector{target}, shouldLoop); }
  void Point(const std::vector<Mark>& targets, bool shouldLoop);
  void Stop();
  bool isPlaying() const { return _routine && _routine->isRunning(); }

 private:
  struct Pointing {
    Ref<SceneObject> pointer;
    Vec2 target;
  };

  void OnDeactivated() override { Stop(); }
  Routine Bob(bool shouldLoop);
  void Place(float wayIn);

  std::vector<Pointing> _pointings;
  RoutineHandle _routine;
};

}  // namespace Tandrel
