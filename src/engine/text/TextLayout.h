#pragma once

#include <optional>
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
  float spacing = 0;    ///< Between characters, in font sizes.
  float leastSize = 0;  ///< Letters shrink down to this to fit their area; 0: never.
};

enum class Align { Start, Centre, End, Fill };

/// One character of the shown text, blanks included. Code may hide or colour it; that lasts until the text
/// changes.
struct TextCharacter {
  char32_t code = 0;
  Rect rect;  ///< As wide as the pen moves, from the foot of a p to the top of a d.
  bool isVisible = true;
  /// Without one the character has the text's colour. Either way it fades with the text.
  std::optional<Color> color;
};

/// Characters from one blank to the next.
struct TextWord {
  size_t start, end;
};

/// A text set into lines, for one area and size at a time.
class TextLayout {
 public:
  TextLayout() = default;
  TextLayout(std::string_view text, bool isBold);

  /// What it covers when its lines may be so wide; 0 means as wide as they like.
  Vec2 Measure(const TextStyle& style, float width, Align across) const;
  /// Lines never stretch: `Align::Fill` reads as `Start`.
  void Arrange(const TextStyle& style, Rect area, Align across, Align down);
  void Draw(Painter& painter, const TextStyle& style, Color color) const;

  std::vector<TextCharacter> characters;
  /// The size of its letters, which may have shrunk.
  float fontSize() const { return _fontSize; }
  std::vector<TextWord> Words() const;

 private:
  struct Letter {
    size_t character;
    unsigned glyph;
    Vec2 offset;  // from the character's pen position, in font sizes
    bool isBold, isItalic;
  };
  /// Widths are in font sizes here.
  struct Line {
    size_t end;
    float width;
    bool cutsWord;
  };

  void AddLetters(size_t start, size_t end, bool isBold, bool isItalic);
  std::vector<Line> Break(const TextStyle& style, float width, Align across) const;
  std::vector<Line> BreakEvenly(size_t start, size_t end, const TextStyle& style, float width,
                                bool isCentred) const;
  std::vector<Line> BreakGreedily(size_t start, size_t end, const TextStyle& style, float width) const;
  float SizeFor(const TextStyle& style, Vec2 room, Align across) const;

  std::vector<float> _advances;
  std::vector<Letter> _letters;
  float _fontSize = 0;
};

}  // namespace Engine
