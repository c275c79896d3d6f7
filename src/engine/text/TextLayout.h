#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace Engine {

class Painter;

struct TextStyle {
  float size = 40;
  bool bold = false;
  Color color = {0, 0, 0, 1};
  Color outline = {};  ///< Keeps letters clear of a busy picture behind them.
  Color shadow = {};
  float lineHeight = 1.3f;
};

enum class Align { Start, Centre, End, Fill };

/// One character of the shown text, blanks included.
struct Character {
  char32_t code = 0;
  Rect rect;  ///< As wide as the pen moves, as high as its line.
  bool visible = true;
  Color color;
};

/// A text set into lines. The top left corner of its area is at (0, 0), y up.
struct TextLayout {
  struct Letter {
    size_t character;
    unsigned glyph;
    Vec2 pen;
    bool bold;
  };
  Vec2 size;
  std::vector<Character> characters;
  std::vector<Letter> letters;
  TextStyle style;
};

/// Centred lines come out about equally long, so that no word is left alone.
/// Understands <b> and <color="#RRGGBB">. A width of 0 means a single line.
TextLayout LayOut(std::string_view text, const TextStyle& style, float width = 0, Align align = Align::Start);

void Draw(Painter& painter, const TextLayout& text, Vec2 topLeft);

}  // namespace Engine
