#pragma once

#include <functional>

#include "engine/core/Routine.h"
#include "foundation/Names.h"

namespace Tandrel {

/// Tells a child what to do on this screen: at once, and for one who has missed it again after 12 and after
/// 30 seconds, unless anything has been touched since.
Routine SayUntilTouched(std::function<void()> say);

}  // namespace Tandrel
