#pragma once

#include <optional>

#include "literacy/curriculum/Taught.h"
#include "literacy/words/GameWordsDirectory.h"

namespace Tandrel::Lessons {

/// What has been taught before the running step, and outside a lesson what the whole curriculum teaches.
/// Nothing while no curriculum is loaded, or where it has shown no spelling: any word may then be asked for.
std::optional<TandrelDatabase::Taught> TaughtSoFar();

/// Those of the words that can be read with what has been taught so far.
TandrelDatabase::GameWords ReadableSoFar(TandrelDatabase::GameWords words);

}  // namespace Tandrel::Lessons
