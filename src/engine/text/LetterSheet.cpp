#include "engine/text/LetterSheet.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_MODULE_H

#include <fstream>

#include "engine/core/Error.h"

namespace Engine {

static constexpr int drawnSize = 60, spread = 8;

/// A font file open for drawing.
class LetterSheet::Font {
 public:
  explicit Font(const std::string& path) {
    if (FT_Init_FreeType(&_library)) throw InvalidOperationError("No letters can be drawn");
    FT_Property_Set(_library, "bsdf", "spread", &spread);
    if (FT_New_Face(_library, path.c_str(), 0, &_face)) throw FileError("Can't read " + path);
    FT_Set_Pixel_Sizes(_face, 0, drawnSize);
  }
  ~Font() { FT_Done_FreeType(_library); }
  Font(const Font&) = delete;

  unsigned GlyphOf(char32_t code) const { return FT_Get_Char_Index(_face, code); }

  /// Returns nothing for a glyph that leaves no mark, such as a blank.
  FT_GlyphSlot Draw(unsigned glyph) {
    // The distance field is made from a bitmap: the font's outlines overlap, and a field made directly from
    // them would have holes there.
    const bool isDrawn = !FT_Load_Glyph(_face, glyph, FT_LOAD_NO_HINTING) && _face->glyph->outline.n_points &&
                         !FT_Render_Glyph(_face->glyph, FT_RENDER_MODE_NORMAL) &&
                         !FT_Render_Glyph(_face->glyph, FT_RENDER_MODE_SDF);
    return isDrawn ? _face->glyph : nullptr;
  }

 private:
  FT_Library _library = nullptr;
  FT_Face _face = nullptr;
};

LetterSheet::LetterSheet(const std::string& fontFolder, Store store)
    : _fontFolder(fontFolder), _store(std::move(store)) {}

LetterSheet::~LetterSheet() = default;

LetterSheet::Font& LetterSheet::FontFor(bool isBold) {
  std::unique_ptr<Font>& font = _fonts[isBold];
  if (!font)
    font = std::make_unique<Font>(_fontFolder + (isBold ? "/Andika-Bold.ttf" : "/Andika-Regular.ttf"));
  return *font;
}

LetterSheet::Entry& LetterSheet::EntryOf(bool isBold, unsigned glyph) {
  std::vector<Entry>& entries = _entries[isBold];
  if (glyph >= entries.size()) entries.resize(glyph + 1);
  return entries[glyph];
}

const LetterSheet::Letter& LetterSheet::Find(bool isBold, unsigned glyph) {
  Entry& entry = EntryOf(isBold, glyph);
  if (!entry.isKnown) entry = {true, Draw(isBold, glyph)};
  return entry.letter;
}

void LetterSheet::Add(bool isBold, char32_t code) {
  if (const unsigned glyph = FontFor(isBold).GlyphOf(code)) Find(isBold, glyph);
}

LetterSheet::Letter LetterSheet::Draw(bool isBold, unsigned glyph) {
  const FT_GlyphSlot drawn = FontFor(isBold).Draw(glyph);
  if (!drawn) return {};
  const FT_Bitmap& bitmap = drawn->bitmap;
  Bitmap pixels{int(bitmap.width), int(bitmap.rows), 1, {}};
  if (_x + pixels.width > width) _x = 0, _y += _rowHeight + 1, _rowHeight = 0;
  if (_y + pixels.height > height) return {};  // full: the letter stays blank

  for (int row = 0; row < pixels.height; ++row) {
    const uint8_t* start = bitmap.buffer + row * bitmap.pitch;
    pixels.bytes.insert(pixels.bytes.end(), start, start + pixels.width);
  }
  _store(_x, _y, pixels);

  const Vec2 size{float(pixels.width), float(pixels.height)}, sheet{float(width), float(height)};
  const Vec2 left{float(drawn->bitmap_left), drawn->bitmap_top - size.y}, place{float(_x), float(_y)};
  const Letter letter{
      {left / drawnSize, (left + size) / drawnSize},
      {{place.x / sheet.x, (place.y + size.y) / sheet.y}, {(place.x + size.x) / sheet.x, place.y / sheet.y}}};
  _x += pixels.width + 1;
  _rowHeight = std::max(_rowHeight, pixels.height);
  return letter;
}

void LetterSheet::ReadIndex(const std::string& path) {
  std::ifstream file(path);
  file >> _x >> _y >> _rowHeight;
  bool isBold;
  unsigned glyph;
  for (Letter letter; file >> isBold >> glyph;) {
    for (Vec2* corner : {&letter.area.min, &letter.area.max, &letter.source.min, &letter.source.max}) {
      file >> corner->x >> corner->y;
    }
    EntryOf(isBold, glyph) = {true, letter};
  }
}

void LetterSheet::WriteIndex(const std::string& path) const {
  std::ofstream file(path);
  file << _x << ' ' << _y << ' ' << _rowHeight << '\n';
  for (const bool isBold : {false, true}) {
    for (size_t glyph = 0; glyph < _entries[isBold].size(); ++glyph) {
      const auto& [isKnown, letter] = _entries[isBold][glyph];
      if (!isKnown) continue;
      file << isBold << ' ' << glyph;
      for (const Vec2 corner : {letter.area.min, letter.area.max, letter.source.min, letter.source.max}) {
        file << ' ' << corner.x << ' ' << corner.y;
      }
      file << '\n';
    }
  }
  if (!file) throw FileError("Can't write " + path);
}

}  // namespace Engine
