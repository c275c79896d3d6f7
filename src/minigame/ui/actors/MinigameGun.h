#pragma once

#include "minigame/framework/MinigameModule.h"
#include "minigame/framework/shooting/Gun.h"

namespace Tandrel {

/// Lets modules find the gun on its object.
using MinigameGun = MinigameModelAdapter<Gun>;

}  // namespace Tandrel
