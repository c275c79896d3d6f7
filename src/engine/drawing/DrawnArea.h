#pragma once

#include "engine/drawing/Picture.h"

namespace Engine {

/// The part of the picture that isn't transparent, as shares of its width and height from the lower left
/// corner. It reads the picture's pixels, so it isn't for every frame.
Rect DrawnArea(const Picture& picture);

}  // namespace Engine
