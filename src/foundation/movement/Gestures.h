#pragma once

#include "engine/core/SceneObject.h"
#include "foundation/Names.h"

/// The small movements with which a thing answers. They count from a scale of 1 and end there; a new one
/// takes over from the one before.
namespace Zelmor::Gestures {

/// Grows out of that scale, a little too far at first.
void PopUp(SceneObject& thing, float seconds, float from = 0);
/// Grows by that share and shrinks again, softly.
void Swell(SceneObject& thing, float seconds, float by);
/// The same as if it had been struck: at once, and wobbling to rest.
void Bump(SceneObject& thing, float seconds, float by);

/// The way of something that is thrown; halfway it is so high above the straight one.
constexpr Vec3 Arc(Vec3 from, Vec3 to, float height, float share) {
  return Blend(from, to, share) + Vec3(0, 4 * height * share * (1 - share));
}

}  // namespace Zelmor::Gestures
