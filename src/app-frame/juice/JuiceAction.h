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

/// The `anchorMin` and `anchorMax` of a RectTransform.
struct Anchors {
  Vec2 min, max;

  bool operator==(const Anchors&) const = default;
  Anchors operator+(Anchors b) const { return {min + b.min, max + b.max}; }
  Anchors operator-(Anchors b) const { return {min - b.min, max - b.max}; }
  Anchors operator*(float f) const { return {min * f, max * f}; }
};

/// One property that a JuiceFlow animates: from its current value to the one given here or, with `isFrom`,
/// the other way round.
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
    RotateAround,  ///< By an angle about an axis of the world; the local kind, about the target's own.
    RotateAroundLocal,
    Scale,
    ScaleUniform,
    Alpha,  ///< Of the target's CanvasGroup if it has one, otherwise of its visuals.
    Color,
  };
  using enum ActionType;

  ActionType actionType = Move;
  Vec3 vector3Value;
  float floatValue = 0;  ///< The uniform scale or the alpha.
  AxisRotation axisRotationValue;
  Anchors anchorsValue;
  Engine::Color color = white;
  std::vector<Ref<SceneObject>> targets = {};  ///< Empty: the targets of its flow.

  Easing easing;
  bool isFrom = false;      ///< Jumps to the given value and comes back.
  bool isRelative = false;  ///< The given value is added to the present one, except for the alpha.

  /// Returns the tween, not yet started. With `isFrom` the target jumps to the given value at once.
  Tween CreateTween(SceneObject& target) const;
  /// Makes only the jump of `isFrom`. Returns a function that undoes it, unless the value has changed again.
  std::function<void()> Preview(SceneObject& target) const;
  Aspect aspect(const SceneObject& target) const;
  /// The type under which the old value is kept for a revert; the same for all actions on one property.
  ActionType keptType() const;
  /// Returns a function that restores the target's current value.
  std::function<void()> Keep(SceneObject& target) const;
};

}  // namespace Zelmor
