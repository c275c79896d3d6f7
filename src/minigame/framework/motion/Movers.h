#pragma once

#include <optional>

#include "engine/core/Component.h"
#include "foundation/Names.h"
#include "minigame/framework/motion/Space.h"

namespace Tandrel {

/// The point within `area` that is nearest to `point`.
Vec2 Nearest(Rect area, Vec3 point);

/// Moves steadily, in the world or within its parent.
class SimpleMove : public Component {
 public:
  explicit SimpleMove(Vec3 direction = {}, float speed = 1) : direction(direction), speed(speed) {}

  Vec3 direction;
  float speed;
  Space space = Space::World;

 private:
  void OnPhysicsStep() override;
};

/// Moves steadily along its own axes, however it is turned.
class SimpleMove2D : public Component {
 public:
  explicit SimpleMove2D(Vec2 direction = {}, float speed = 0) : direction(direction), speed(speed) {}

  Vec2 direction;
  float speed;

 private:
  void OnPhysicsStep() override;
};

/// Moves `length` to the right of its start and back, for ever. The phase comes from the engine's clock, not
/// from when the component started.
class PingPongMovement : public Component {
 public:
  PingPongMovement(float length, float speed) : length(length), speed(speed) {}

  float length, speed;

 private:
  void OnFirstFrame() override { _startPos = object().position(); }
  void OnFrame() override;

  Vec3 _startPos;
};

/// Copies the x or y of `target`, within limits.
class Follower : public Component {
 public:
  Ref<SceneObject> target;
  bool shouldFollowX = true, shouldFollowY = true;
  bool shouldClampX = false, shouldClampY = false;
  Rect clamp;
  bool isActive = false;

 private:
  void OnPhysicsStep() override;
};

/// Lets a finger drag the play field about, by moving the camera that it sits on.
class CameraPan : public Component {
 public:
  std::optional<Rect> clamp;  ///< Where the camera may go.

  /// Panning is off at first. Switching it on or off ends a drag.
  bool isEnabled() const { return _isEnabled; }
  void isEnabled(bool value);

 private:
  void OnFrame() override;

  bool _isEnabled = false;
  std::optional<Vec3> _grabbed;
};

}  // namespace Tandrel
