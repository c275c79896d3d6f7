#pragma once

#include "engine/core/Component.h"
#include "foundation/Names.h"
#include "foundation/movement/EaseMachine.h"

namespace Tandrel::Fishing {

/// Glides from where it was made to a target, wherever that goes meanwhile.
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

/// Rocks between two turns.
class PingPongRotationOneShotAnimation : public Component {
 public:
  Ref<SceneObject> transform = object();
  Vec3 startEulerAngle, endEulerAngle;
  float rotationCount = 1;  ///< There and back are two.
  EaseMachine rotationEase;

  void Rotate();
  /// Shows it after `t` degrees of its way.
  void ManualRotate(float t);
  /// Runs from `min` to `max` and back as `delta` grows.
  static float PingPong(float delta, float min, float max);

 private:
  RoutineHandle _rotationRoutine;
};

/// Stays as it is turned at first, however its parent turns.
class RotationLock : public Component {
  void OnFirstFrame() override { _initRotation = object().rotation(); }
  void OnFrame() override { object().rotation(_initRotation); }

  Quaternion _initRotation;
};

}  // namespace Tandrel::Fishing
