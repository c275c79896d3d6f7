#pragma once

#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace Engine {

/// One drawn letter: a character has one, or none, or more with marks above or below it.
struct Glyph {
  unsigned index;
  size_t character;
  Vec2 offset;    ///< From the pen, in font sizes.
  float advance;  ///< How far the pen moves on.
};

/// Lines the characters up as the reading font's regular or bold letters.
std::vector<Glyph> Shape(std::u32string_view text, bool isBold);

}  // namespace Engine
