#pragma once

#include "engine/core/SceneObject.h"
#include "foundation/Names.h"

/// Short changes of scale with which an object reacts. All end at a scale of 1, and a new one replaces the
/// one under way.
namespace Zelmor::Gestures {

/// Grows from the scale `from` to 1, overshooting a little.
void PopUp(SceneObject& thing, float seconds, float from = 0);
/// Grows softly by the share `by` and shrinks again.
void Swell(SceneObject& thing, float seconds, float by);
/// Grows suddenly by the share `by`, as if struck, and wobbles to rest.
void Bump(SceneObject& thing, float seconds, float by);

/// The position of a thrown object after `share` of its flight. Halfway it is `height` above the straight
/// line.
constexpr Vec3 Arc(Vec3 from, Vec3 to, float height, float share) {
  return Blend(from, to, share) + Vec3(0, 4 * height * share * (1 - share));
}

}  // namespace Zelmor::Gestures
