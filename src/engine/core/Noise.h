#pragma once

#include "engine/core/Math.h"

namespace Engine {

/// Gentle hills from 0 to 1, about one to a unit; the same place always has the same height.
float SmoothNoise(Vec2 place);

}  // namespace Engine
