#pragma once

#include <optional>
#include <string_view>

#include "engine/core/Math.h"

namespace Engine {

/// Reads "#RGB", "#RGBA", "#RRGGBB" and "#RRGGBBAA"; nothing for any other text.
std::optional<Color> ParseHexColor(std::string_view text);

}  // namespace Engine
