#pragma once

#include <functional>

#include "engine/core/Routine.h"
#include "foundation/Names.h"

namespace Tandrel {

/// Tells a child what to do on this screen: at once, again after 12 and after 30 seconds, and then less and
/// less often to one whose touches lead nowhere. Start it on an object that goes with the screen.
Routine SayWhileShown(std::function<void()> say);

/// For an object that outlasts the screen: says it at once, and again after 12 and after 30 seconds unless
/// anything has been touched since.
Routine SayUntilTouched(std::function<void()> say);

}  // namespace Tandrel
