#pragma once

#include <optional>

#include "literacy/curriculum/Taught.h"
#include "literacy/words/GameWordsDirectory.h"

namespace Tandrel::Lessons {

/// Whether the current learner has been taught too little for a game of words outside a lesson.
bool IsBeginner();

/// What has been taught before the running step, or outside a lesson before the learner's place. Without a
/// learner, and for a beginner, whose zones have only pictures, it is all that the curriculum teaches.
/// Nothing while no curriculum is loaded, or where it has shown no spelling: any word may then be asked for.
std::optional<TandrelDatabase::Taught> TaughtSoFar();

/// Those of the words that can be read with what has been taught so far.
TandrelDatabase::GameWords ReadableSoFar(TandrelDatabase::GameWords words);

}  // namespace Tandrel::Lessons
