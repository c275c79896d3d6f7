#pragma once

namespace Engine {

/// So many units of a canvas or a style, and so many pixels of a picture, make one unit of the play field.
constexpr float canvasUnitsPerFieldUnit = 100;

}  // namespace Engine
