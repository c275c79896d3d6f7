#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace Engine {

/// One character of a shown text, as the tags around it want it.
struct TaggedCharacter {
  char32_t code = 0;
  bool isBold = false, isItalic = false;
  std::optional<Color> color;
};

/// Understands <b>, <i> and <color="#RRGGBB">, with or without the quotes; whatever else looks like a tag is
/// part of the text.
std::vector<TaggedCharacter> ReadRichText(std::string_view text);

}  // namespace Engine
