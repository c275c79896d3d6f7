#pragma once

#include "engine/drawing/Camera.h"
#include "foundation/variables/GenericReference.h"

namespace Tandrel::Platformer {

/// Moves its object sideways at the game's speed, or eases it after a target for as long as it has one.
class Scroller : public Component {
 public:
  FloatReference gameSpeed;
  float smoothSpeed = 10;  ///< The rate of the easing, per second.

  void SetFollowActive(bool value) { _isFollowActive = value; }
  void SetFollowTarget(const Ref<SceneObject>& target) { _target = target; }

 protected:
  void Scroll(float direction, float seconds);

  bool _isFollowActive = true;

 private:
  Ref<SceneObject> _target;
};

/// Takes the camera beside it to the right, past a world that stands still, and eases its size.
class CameraScroller : public Scroller {
 public:
  /// The size that the camera is to have.
  void SetZoom(float value) { _zoom = value; }

 private:
  void OnFrame() override;

  float _zoom = Camera::usualSize;
};

/// Takes the world below it to the left, past a camera that stands still. It moves in frames: physics steps
/// come at another rate than the screen's, and would make the world judder.
class WorldScroller : public Scroller {
  void OnFrame() override;
};

/// Keeps the camera beside it near a character, once that has moved in the frame.
class CameraFollow : public Component {
 public:
  Ref<SceneObject> target;
  Vec2 deadZoneSize;  ///< How far the target can go each way before the camera comes along.
  float yClampMin = 0, yClampMax = 0;
  bool xFollow = true, yFollow = true, yClamp = true;

 private:
  void OnLateFrame() override;
};

}  // namespace Tandrel::Platformer
