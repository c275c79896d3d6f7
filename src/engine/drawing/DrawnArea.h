#pragma once

#include "engine/drawing/Picture.h"

namespace Engine {

/// The part of the picture that isn't transparent, as shares of its width and height from the lower left
/// corner. It reads the picture's pixels, so it isn't for every frame.
Rect DrawnArea(const Picture& picture);

/// How far the middle of what is drawn lies from the picture's own, as shares of its width and height. Move
/// the picture back by it, and drawings that stand low in their frames, like a shoe, look centred.
Vec2 DrawnOffset(const Picture& picture);

}  // namespace Engine
