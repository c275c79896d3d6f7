#pragma once

#include "engine/ui/Button.h"
#include "foundation/Names.h"

namespace Tandrel {

/// Adds an arrow that leads to more of the same: "Earlier" for the side -1 and "Further" for 1. It looks
/// unlike the way out.
Ref<Button> AddSignpost(Spot spot, int side);

}  // namespace Tandrel
