#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"
#include "foundation/movement/EaseMachine.h"

namespace Tandrel::Fishing {

/// Glides `toMove` from its position at creation to `target`, following the target if that moves.
class MoveToTargetOneShotAnimation : public Component {
 public:
  Ref<SceneObject> toMove = object(), target;
  EaseMachine movementEase;
  bool isMoveOnStart = false;

  void MoveToTarget();

 private:
  void OnCreate() override { _startPosition = toMove->position(); }
  void OnFirstFrame() override;

  Vec3 _startPosition;
  RoutineHandle _movementRoutine;
};

/// Rocks an object between two angles.
class PingPongRotationOneShotAnimation : public Component {
 public:
  Ref<SceneObject> transform = object();
  Vec3 startEulerAngle, endEulerAngle;
  float rotationCount = 1;  ///< The number of sweeps: 2 goes there and back.
  EaseMachine rotationEase;

  void Rotate();
  /// Sets the angles that the rocking has reached after `t` degrees.
  void ManualRotate(float t);
  /// Runs from `min` to `max` and back as `delta` grows.
  static float PingPong(float delta, float min, float max);

 private:
  RoutineHandle _rotationRoutine;
};

/// Keeps its object's first world rotation, however the parent turns.
class RotationLock : public Component {
  void OnFirstFrame() override { _initRotation = object().rotation(); }
  void OnFrame() override { object().rotation(_initRotation); }

  Quaternion _initRotation;
};

}  // namespace Tandrel::Fishing
