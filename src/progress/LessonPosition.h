#pragma once

#include "foundation/variables/GenericVariable.h"

/// Where the lessons stand. The indices count from 0, and mean something only in the lessons' scene.
namespace TandrelBackend::LessonPosition {

inline const AssetOf<IntVariable> levelIndex("Level Index");
inline const AssetOf<IntVariable> lessonIndex("Lesson Index");
inline const AssetOf<IntVariable> stepIndex("Step Index");
/// What is played while this is false doesn't move the learner through the curriculum.
inline const AssetOf<BoolVariable> isLessonRunning("Is Lesson Running");
/// Whether that lesson is a developer's try, which leaves no trace in the learner's progress.
inline const AssetOf<BoolVariable> isTriedOut("Is Lesson Tried Out");

}  // namespace TandrelBackend::LessonPosition
