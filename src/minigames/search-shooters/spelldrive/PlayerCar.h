#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"

namespace Tandrel::SpellDrive {

/// A car seen from above that drives along its up axis towards the finger, and reverses to one behind it.
class PlayerCar : public Component {
 public:
  enum class MovementMode { Forward, Reverse, Brake };

  float maxVelocity = 0;
  float accelerationSpeed = 0;  ///< Added in each frame of driving, however long the frame is.
  float decelerationSpeed = 1;  ///< Per second.
  float rotationSpeed = 3;
  float destinationAngleToleranceBeforeReversing = 45;
  float correctingOffset = -90;  ///< Degrees from a bearing to the rotation at which the car faces that way.
  float destinationTolerance = 0;

  void UpdateDriving();
  void UpdateBrake();
  void SetMovementMode(MovementMode mode) { _movementMode = mode; }
  void ForwardAccelerateVelocity();
  void ReverseAccelerateVelocity();
  void SteerTowardsPosition(Vec3 destination);
  bool CheckIfNearInputPosition(Vec3 inputPosition) const;

  /// Negative while it reverses.
  float currentVelocity() const { return _currentVelocity; }

 private:
  float AngleTowards(Vec3 destination) const;
  bool IsBehind(Vec3 destination) const;
  void Move();

  float _currentVelocity = 0;
  MovementMode _movementMode = MovementMode::Forward;
};

/// Drives the car while a finger is down, and brakes it while none is.
class SpellDriveTouchControl : public Component {
 public:
  explicit SpellDriveTouchControl(Ref<PlayerCar> playerCar) : _playerCar(playerCar) {}

  Event<> onTouchInputDown;  ///< In each frame with a finger down.

 private:
  void OnFrame() override;

  const Ref<PlayerCar> _playerCar;
};

}  // namespace Tandrel::SpellDrive
