#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/drawing/PNG.h"

namespace Engine {

/// The reading font's letters as distance fields side by side, one sheet for all sizes and outlines. Most
/// are drawn when the app is built; one that is missing joins when it is first wanted.
class LetterSheet {
 public:
  static constexpr int width = 2048, height = 1024;

  struct Letter {
    Rect area;    ///< Beside the pen, in font sizes.
    Rect source;  ///< On the sheet, in texture coordinates.
  };
  /// Puts the pixels of a new letter on the sheet.
  using Store = std::function<void(int x, int y, const Bitmap& letter)>;

  LetterSheet(const std::string& fontFolder, Store store);
  ~LetterSheet();

  const Letter& Find(bool isBold, unsigned glyph);
  /// Draws the letter of a code point, if the font has one.
  void Add(bool isBold, char32_t code);

  /// Where every letter stands.
  void ReadIndex(const std::string& path);
  void WriteIndex(const std::string& path) const;

 private:
  class Font;
  struct Entry {
    bool isKnown = false;
    Letter letter;
  };

  Entry& EntryOf(bool isBold, unsigned glyph);
  Letter Draw(bool isBold, unsigned glyph);
  Font& FontFor(bool isBold);

  const std::string _fontFolder;
  const Store _store;
  std::unique_ptr<Font> _fonts[2];
  std::vector<Entry> _entries[2];
  int _x = 0, _y = 0, _rowHeight = 0;
};

}  // namespace Engine
