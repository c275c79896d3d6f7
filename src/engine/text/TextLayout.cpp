#include "engine/text/TextLayout.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_MODULE_H
#include <harfbuzz/hb-ot.h>
#include <harfbuzz/hb.h>

#include <map>
#include <memory>

#include "engine/core/Error.h"
#include "engine/device/Content.h"
#include "engine/drawing/Painter.h"

namespace Engine {

namespace {

constexpr int sheetSize = 2048, drawnSize = 72, spread = 8;

/// One face of the reading font: measures with HarfBuzz, draws distance fields with FreeType.
class Face {
 public:
  struct Drawing {
    Rect area, source;  // in font sizes, and on the sheet
  };

  explicit Face(const std::string& path) {
    static FT_Library library = [] {
      FT_Library made;
      FT_Init_FreeType(&made);
      int distance = spread;
      FT_Property_Set(made, "sdf", "spread", &distance);
      FT_Property_Set(made, "bsdf", "spread", &distance);
      return made;
    }();
    if (FT_New_Face(library, path.c_str(), 0, &_face)) throw InvalidOperationError(path);
    FT_Set_Pixel_Sizes(_face, 0, drawnSize);
    hb_blob_t* file = hb_blob_create_from_file(path.c_str());
    hb_face_t* face = hb_face_create(file, 0);
    shaper = hb_font_create(face);
    unitsPerSize = hb_face_get_upem(face);
    hb_face_destroy(face);
    hb_blob_destroy(file);
  }

  const Drawing& DrawingOf(unsigned glyph) {
    auto [found, isNew] = _drawings.try_emplace(glyph);
    if (isNew) found->second = Draw(glyph);
    return found->second;
  }

  const Texture& Sheet() {
    if (_changed) _sheet = Painter::Upload(_pixels.data(), sheetSize, sheetSize, 1, _sheet.handle);
    _changed = false;
    return _sheet;
  }

  hb_font_t* shaper = nullptr;
  float unitsPerSize = 1;

 private:
  Drawing Draw(unsigned glyph) {
    // By way of the plain picture: Andika's outlines overlap, which the direct way shows as holes.
    if (FT_Load_Glyph(_face, glyph, FT_LOAD_NO_HINTING) || !_face->glyph->outline.n_points ||
        FT_Render_Glyph(_face->glyph, FT_RENDER_MODE_NORMAL) ||
        FT_Render_Glyph(_face->glyph, FT_RENDER_MODE_SDF))
      return {};
    const FT_Bitmap& bitmap = _face->glyph->bitmap;
    int width = bitmap.width, height = bitmap.rows;
    if (_x + width > sheetSize) _x = 0, _y += _rowHeight + 1, _rowHeight = 0;
    if (_y + height > sheetSize) throw InvalidOperationError("The sheet of letters is full.");
    for (int row = 0; row < height; ++row)
      std::copy_n(bitmap.buffer + row * bitmap.pitch, width, &_pixels[(_y + row) * sheetSize + _x]);
    Vec2 topLeft{float(_face->glyph->bitmap_left), float(_face->glyph->bitmap_top)};
    Drawing drawing{{{topLeft.x, topLeft.y - height}, {topLeft.x + width, topLeft.y}},
                    {{float(_x), float(_y + height)}, {float(_x + width), float(_y)}}};
    drawing.area = {drawing.area.min * (1.f / drawnSize), drawing.area.max * (1.f / drawnSize)};
    drawing.source = {drawing.source.min * (1.f / sheetSize), drawing.source.max * (1.f / sheetSize)};
    _x += width + 1;
    _rowHeight = std::max(_rowHeight, height);
    _changed = true;
    return drawing;
  }

  FT_Face _face = nullptr;
  std::map<unsigned, Drawing> _drawings;
  std::vector<uint8_t> _pixels = std::vector<uint8_t>(sheetSize * sheetSize);
  Texture _sheet;
  int _x = 0, _y = 0, _rowHeight = 0;
  bool _changed = true;
};

Face& FaceFor(bool bold) {
  static Face regular(ContentFile("fonts/Andika-Regular.ttf"));
  static Face heavy(ContentFile("fonts/Andika-Bold.ttf"));
  return bold ? heavy : regular;
}

struct Run {
  std::u32string text;
  bool bold;
  Color color;
};

char32_t NextCodePoint(std::string_view& text) {
  auto byte = [&](size_t i) { return i < text.size() ? uint8_t(text[i]) : 0x80; };
  int length = byte(0) < 0x80 ? 1 : byte(0) < 0xE0 ? 2 : byte(0) < 0xF0 ? 3 : 4;
  char32_t code = length == 1 ? byte(0) : byte(0) & (0x7F >> length);
  for (int i = 1; i < length; ++i) code = code << 6 | (byte(i) & 0x3F);
  text.remove_prefix(std::min<size_t>(length, text.size()));
  return code;
}

std::vector<Run> RunsOf(std::string_view text, const TextStyle& style) {
  std::vector<Run> runs{{{}, style.bold, style.color}};
  auto change = [&](bool bold, Color color) { runs.push_back({{}, bold, color}); };
  auto take = [&](std::string_view tag) {
    if (!text.starts_with(tag)) return false;
    text.remove_prefix(tag.size());
    return true;
  };
  while (!text.empty()) {
    const Run now = runs.back();
    if (take("<b>"))
      change(true, now.color);
    else if (take("</b>"))
      change(style.bold, now.color);
    else if (take("</color>"))
      change(now.bold, style.color);
    else if (take("<color=\"#")) {
      change(now.bold, operator""_rgb(std::stoul(std::string(text.substr(0, 6)), nullptr, 16)));
      text.remove_prefix(8);
    } else
      runs.back().text += NextCodePoint(text);
  }
  return runs;
}

struct Line {
  size_t end;
  float width;
};

std::vector<Line> Break(const std::vector<Character>& characters, const std::vector<float>& advances,
                        float width) {
  std::vector<Line> lines;
  const size_t end = characters.size();
  size_t start = 0;
  do {
    Line line{start, 0};
    size_t next = start;
    float x = 0;
    for (; next < end; ++next) {
      const char32_t code = characters[next].code;
      if (code == ' ' || code == '\n') line = {next + 1, x};
      if (code == '\n') break;
      x += advances[next];
      if (width > 0 && x > width + .01f && line.end > start && code != ' ') break;
    }
    if (next == end) line = {end, x};
    lines.push_back(line);
    start = line.end;
  } while (start < end);
  return lines;
}

}  // namespace

TextLayout LayOut(std::string_view text, const TextStyle& style, float width, Align align) {
  TextLayout layout{.style = style};
  std::vector<float> advances;

  for (const Run& run : RunsOf(text, style)) {
    Face& face = FaceFor(run.bold);
    float scale = style.size / face.unitsPerSize;
    size_t first = layout.characters.size();
    for (char32_t code : run.text) layout.characters.push_back({code, {}, true, run.color});
    advances.resize(layout.characters.size());

    hb_buffer_t* buffer = hb_buffer_create();
    hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(run.text.data()), run.text.size(), 0,
                        run.text.size());
    hb_buffer_guess_segment_properties(buffer);
    const hb_feature_t oneLetterEach = {HB_TAG('l', 'i', 'g', 'a'), 0, 0, ~0u};
    hb_shape(face.shaper, buffer, &oneLetterEach, 1);
    unsigned count = 0;
    const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, nullptr);
    for (unsigned i = 0; i < count; ++i) {
      size_t character = first + glyphs[i].cluster;
      layout.letters.push_back(
          {character,
           glyphs[i].codepoint,
           {advances[character] + places[i].x_offset * scale, places[i].y_offset * scale},
           run.bold});
      advances[character] += places[i].x_advance * scale;
    }
    hb_buffer_destroy(buffer);
  }

  const float lineHeight = style.size * style.lineHeight;
  std::vector<Line> lines = Break(layout.characters, advances, width);
  for (float less = width * .95f; align == Align::Centre && lines.size() > 1; less *= .95f) {
    std::vector<Line> closer = Break(layout.characters, advances, less);
    if (closer.size() > lines.size()) break;
    lines = std::move(closer);
  }
  for (const Line& line : lines) layout.size.x = std::max(layout.size.x, line.width);
  layout.size.y = lineHeight * lines.size();

  const float room = width > 0 ? width : layout.size.x;
  size_t character = 0;
  for (size_t line = 0; line < lines.size(); ++line) {
    float x = align == Align::Centre ? (room - lines[line].width) / 2
              : align == Align::End  ? room - lines[line].width
                                     : 0;
    for (; character < lines[line].end; ++character) {
      layout.characters[character].rect = {{x, -lineHeight * (line + 1)},
                                           {x + advances[character], -lineHeight * line}};
      x += advances[character];
    }
  }
  return layout;
}

void Draw(Painter& painter, const TextLayout& text, Vec2 topLeft) {
  const float size = text.style.size;
  const float baseline = size * (text.style.lineHeight * .5f - .34f);  // centres small letters
  auto drawAll = [&](float bold, const Color* color, float drop = 0) {
    for (const auto& letter : text.letters) {
      const Character& character = text.characters[letter.character];
      if (!character.visible) continue;
      Face& face = FaceFor(letter.bold);
      const Face::Drawing& drawing = face.DrawingOf(letter.glyph);
      Vec2 pen = topLeft + character.rect.min + letter.pen + Vec2{0, baseline - drop};
      painter.DrawLetter(face.Sheet(), {pen + drawing.area.min * size, pen + drawing.area.max * size},
                         drawing.source, color ? *color : character.color, bold);
    }
  };
  for (const auto& letter : text.letters) FaceFor(letter.bold).DrawingOf(letter.glyph);
  if (text.style.shadow.a > 0) drawAll(.4f, &text.style.shadow, size * .06f);
  if (text.style.outline.a > 0) drawAll(.4f, &text.style.outline);
  drawAll(0, nullptr);
}

}  // namespace Engine
