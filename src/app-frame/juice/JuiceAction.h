#pragma once

#include "engine/core/Math.h"
#include "engine/core/Tween.h"
#include "foundation/Names.h"

namespace Zelmor {

/// A turn about an axis, in degrees.
struct AxisRotation {
  Vec3 axis{0, 0, 1};
  float value = 0;
};

/// The two corners by which a canvas holds something.
struct Anchors {
  Vec2 min, max;

  bool operator==(const Anchors&) const = default;
  Anchors operator+(Anchors b) const { return {min + b.min, max + b.max}; }
  Anchors operator-(Anchors b) const { return {min - b.min, max - b.max}; }
  Anchors operator*(float f) const { return {min * f, max * f}; }
};

/// One value that a flow animates: from what it is to the one given here, or the other way round.
///
///   {.actionType = JuiceAction::ScaleUniform, .floatValue = 1.2f, .easing = EaseType::EaseOutBack}
struct JuiceAction {
  enum class ActionType {
    Move,          ///< To a place in the world.
    MoveLocal,     ///< To a place within its parent.
    MoveAnchored,  ///< To a place on a canvas, as seen from its anchors.
    MoveAnchor,    ///< Moves the anchors themselves.
    Rotate,        ///< To angles in the world, the short way round.
    RotateLocal,
    RotateAround,  ///< By an angle, about an axis of the world or of its own.
    RotateAroundLocal,
    Scale,
    ScaleUniform,
    Alpha,  ///< Of its canvas group, else of what it shows.
    Color,
  };
  using enum ActionType;

  ActionType actionType = Move;
  Vec3 vector3Value;
  float floatValue = 0;  ///< The uniform scale or the alpha.
  AxisRotation axisRotationValue;
  Anchors anchorsValue;
  Engine::Color color = white;
  std::vector<Ref<SceneObject>> targets = {};  ///< None: those of its flow.

  Easing easing;
  bool isFrom = false;      ///< Jumps to the given value and comes back.
  bool isRelative = false;  ///< The given value is added to the present one, except for the alpha.

  /// Jumps, if it has to, and answers how it goes on from there.
  Tween CreateTween(SceneObject& target) const;
  /// Only jumps, and answers what takes the jump back unless the value has been changed since.
  std::function<void()> Preview(SceneObject& target) const;
  Aspect aspect(const SceneObject& target) const;
  /// Actions that change the same value have the same kept type.
  ActionType keptType() const;
  /// Answers what puts the value back that the target has now.
  std::function<void()> Keep(SceneObject& target) const;
};

}  // namespace Zelmor
