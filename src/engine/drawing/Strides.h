#pragma once

#include <unordered_map>

#include "engine/core/Math.h"

namespace Engine {

class SceneObject;
struct View;

/// How far each object has moved in the latest physics step. Steps and frames don't keep time, so what moves
/// in steps would stand still in some frames: it is drawn part of the way back along its stride instead. Only
/// the picture changes; objects, colliders and fingers know nothing of it.
class Strides {
 public:
  /// A longer move is a jump to another place, and is shown at once.
  static constexpr float longest = 1;
  /// The same for a perspective camera's turn, in degrees.
  static constexpr float widestTurn = 10;

  static Strides& Current();

  /// Only moves between `BeginStep` and the end of that step count as strides.
  void BeginStep();
  void EndStep();
  /// How much of the time to the next step has passed, from 0 to 1.
  float share = 0;

  /// The object has moved by so much within its parent.
  static void Note(const SceneObject& object, Vec3 offset);
  /// For an object that has a new parent: its stride in the old one means nothing there.
  static void Forget(const SceneObject& object);

  /// From where an object is to where it is drawn, on top of what its parent lags.
  Vec3 LagOf(const SceneObject& object) const;
  /// What the screen shows through a camera that lags like anything else.
  View view() const;

 private:
  Vec3 CameraLag() const;

  std::unordered_map<const SceneObject*, Vec3> _strides;  // in the world
  Quaternion _cameraBefore, _cameraTurn;  // the main camera's rotation before the step, and its turn in it
  bool _isInDepth = false;
};

}  // namespace Engine
