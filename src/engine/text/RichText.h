#pragma once

#include <optional>
#include <string>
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
/// part of the text, and so is all that follows <plain>.
std::vector<TaggedCharacter> ReadRichText(std::string_view text);
/// The rich text that shows every character of the given one, for what a person has typed.
std::string Verbatim(const std::string& text);

}  // namespace Engine
