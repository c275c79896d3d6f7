#pragma once

#include "engine/core/Component.h"
#include "engine/core/Time.h"

namespace Engine {

/// Has the colliders of its object fly, fall and bounce. It weighs 1, so an impulse is a change of velocity.
class RigidBody : public Component {
 public:
  Vec2 velocity;
  float angularVelocity = 0;  ///< In degrees a second.
  float gravityScale = 1;
  /// Keeps its velocity whatever it meets.
  bool isKinematic = false;

  void AddImpulse(Vec2 impulse) { velocity += impulse; }
  /// The force acts for one physics step.
  void AddForce(Vec2 force) { velocity += force * Time::fixedDelta; }
  void AddTorque(float torque) { _torque += torque; }

  /// Rests, and doesn't fall either, until something touches it, moves it or wakes it up.
  void Sleep();
  void WakeUp() { _isAsleep = false; }

 private:
  friend class Solver;

  void OnEnabled() override;
  void OnDisabled() override;

  float _torque = 0;
  bool _isAsleep = false;
};

}  // namespace Engine
