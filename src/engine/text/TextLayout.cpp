#include "engine/text/TextLayout.h"

#include <algorithm>

#include "engine/core/App.h"
#include "engine/device/Content.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/Painter.h"
#include "engine/text/LetterSheet.h"
#include "engine/text/RichText.h"
#include "engine/text/Shaping.h"

namespace Engine {

// In font sizes, from the line that letters stand on.
static constexpr float ascender = .78f, descender = -.24f, middle = .34f;

static bool IsBlank(char32_t code) { return code == ' ' || code == '\n' || code == '\r' || code == '\t'; }

TextLayout::TextLayout(std::string_view text, bool isBold) {
  const std::vector<TaggedCharacter> tagged = ReadRichText(text);
  characters.reserve(tagged.size());
  for (const TaggedCharacter& character : tagged) {
    characters.push_back({.code = character.code, .color = character.color});
  }
  _advances.resize(tagged.size());
  auto isBoldAt = [&](size_t i) { return isBold || tagged[i].isBold; };
  for (size_t start = 0, end; start < tagged.size(); start = end) {
    end = start + 1;
    while (end < tagged.size() && isBoldAt(end) == isBoldAt(start) &&
           tagged[end].isItalic == tagged[start].isItalic) {
      ++end;
    }
    AddLetters(start, end, isBoldAt(start), tagged[start].isItalic);
  }
}

void TextLayout::AddLetters(size_t start, size_t end, bool isBold, bool isItalic) {
  std::u32string text;
  for (size_t i = start; i < end; ++i) text += IsBlank(characters[i].code) ? U' ' : characters[i].code;
  for (const Glyph& glyph : Shape(text, isBold)) {
    const size_t character = start + glyph.character;
    const char32_t code = characters[character].code;
    if (code == '\n') continue;
    if (!IsBlank(code)) {
      const Vec2 offset = glyph.offset + Vec2{_advances[character], 0};
      _letters.push_back({character, glyph.index, offset, isBold, isItalic});
    }
    _advances[character] += glyph.advance;
  }
}

std::vector<TextLayout::Line> TextLayout::BreakGreedily(size_t start, size_t end, const TextStyle& style,
                                                        float width) const {
  std::vector<Line> lines;
  while (start < end) {
    Line line{start, 0, false};
    float pen = 0, inked = 0;
    size_t next = start;
    for (; next < end; ++next) {
      const float after = pen + _advances[next];
      if (IsBlank(characters[next].code)) {
        line = {next + 1, inked, false};
      } else if (width > 0 && after > width + .01f && next > start) {
        if (line.end == start) line = {next, inked, true};
        break;
      } else {
        inked = after;
      }
      pen = after + style.spacing;
    }
    if (next == end) line = {end, inked, false};
    if (width > 0 && line.width > width + .01f) line.cutsWord = true;  // a lone letter is too wide
    lines.push_back(line);
    start = line.end;
  }
  return lines;
}

std::vector<TextLayout::Line> TextLayout::BreakEvenly(size_t start, size_t end, const TextStyle& style,
                                                      float width, bool isCentred) const {
  std::vector<Line> lines = BreakGreedily(start, end, style, width);
  auto endsInLoneWord = [&] {
    const auto last = characters.begin() + lines[lines.size() - 2].end;
    const auto blank = std::find_if(last, characters.begin() + end,
                                    [](const TextCharacter& character) { return IsBlank(character.code); });
    return blank + 1 >= characters.begin() + end;
  };
  while (lines.size() > 1 && width > .01f && (isCentred || endsInLoneWord())) {
    width *= .96f;
    std::vector<Line> closer = BreakGreedily(start, end, style, width);
    if (closer.size() > lines.size() || std::ranges::any_of(closer, &Line::cutsWord)) break;
    lines = std::move(closer);
  }
  return lines;
}

std::vector<TextLayout::Line> TextLayout::Break(const TextStyle& style, float width, Align across) const {
  std::vector<Line> lines;
  for (size_t start = 0, end; start < characters.size(); start = end) {
    end = std::ranges::find(characters.begin() + start, characters.end(), U'\n', &TextCharacter::code) -
          characters.begin();
    end = std::min(end + 1, characters.size());
    const std::vector<Line> paragraph = BreakEvenly(start, end, style, width, across == Align::Centre);
    lines.insert(lines.end(), paragraph.begin(), paragraph.end());
  }
  if (lines.empty()) lines.push_back({});
  return lines;
}

Vec2 TextLayout::Measure(const TextStyle& style, float width, Align across) const {
  const std::vector<Line> lines = Break(style, width / style.size, across);
  const float widest = std::ranges::max(lines, {}, &Line::width).width;
  return Vec2{widest, style.lineHeight * lines.size()} * style.size;
}

float TextLayout::SizeFor(const TextStyle& style, Vec2 room, Align across) const {
  if (style.leastSize <= 0 || room.x <= 0) return style.size;
  auto fits = [&](float size) {
    const std::vector<Line> lines = Break(style, room.x / size, across);
    return lines.size() * style.lineHeight * size <= room.y + .01f * size &&
           std::ranges::none_of(lines, &Line::cutsWord);
  };
  if (fits(style.size)) return style.size;
  float least = style.leastSize, most = style.size;
  while (most - least > .005f * style.size) {
    const float size = (least + most) / 2;
    (fits(size) ? least : most) = size;
  }
  return least;
}

void TextLayout::Arrange(const TextStyle& style, Rect area, Align across, Align down) {
  _fontSize = SizeFor(style, area.Size(), across);
  const std::vector<Line> lines = Break(style, area.Width() / _fontSize, across);
  auto startIn = [](float room, Align align) {
    return align == Align::Centre ? room / 2 : align == Align::End ? room : 0;
  };
  const float lineHeight = style.lineHeight * _fontSize;
  float lineMiddle = area.max.y - startIn(area.Height() - lineHeight * lines.size(), down) - lineHeight / 2;
  size_t character = 0;
  for (const Line& line : lines) {
    const float foot = lineMiddle - middle * _fontSize;
    float pen = area.min.x + startIn(area.Width() - line.width * _fontSize, across);
    for (; character < line.end; ++character) {
      const float width = _advances[character] * _fontSize;
      characters[character].rect = {{pen, foot + descender * _fontSize},
                                    {pen + width, foot + ascender * _fontSize}};
      pen += width + style.spacing * _fontSize;
    }
    lineMiddle -= lineHeight;
  }
}

std::vector<TextWord> TextLayout::Words() const {
  std::vector<TextWord> words;
  for (size_t i = 0; i < characters.size(); ++i) {
    if (IsBlank(characters[i].code)) continue;
    const bool continues = i > 0 && !IsBlank(characters[i - 1].code);
    if (!continues) words.push_back({i, i});
    words.back().end = i + 1;
  }
  return words;
}

namespace {

/// The letters that were drawn when the app was built, and those that have joined since.
struct Letters {
  Texture texture = [] {
    const Bitmap pixels = PNG::File(ContentFile("letters.png")).Read(1);
    return Painter::Upload(pixels);
  }();
  LetterSheet sheet{ContentFile("fonts"),
                    [this](int x, int y, const Bitmap& letter) { Painter::Replace(texture, x, y, letter); }};
  Letters() { sheet.ReadIndex(ContentFile("letters.txt")); }
};

/// The letters of the window that is open.
Letters& CurrentLetters() {
  auto& [window, letters] = RunState<std::pair<int, std::unique_ptr<Letters>>>();
  const int current = RunState<Graphics>().windowCount;
  if (std::exchange(window, current) != current || !letters) letters = std::make_unique<Letters>();
  return *letters;
}

}  // namespace

void TextLayout::Draw(Painter& painter, const TextStyle& style, Color color) const {
  Letters& letters = CurrentLetters();
  auto drawAll = [&](const Color* behind, float bold, float drop) {
    for (const Letter& letter : _letters) {
      const TextCharacter& character = characters[letter.character];
      const Color ink = character.color ? character.color->Alpha(color.a) : color;
      if (!character.isVisible || ink.a <= 0) continue;
      const auto& [area, source] = letters.sheet.Find(letter.isBold, letter.glyph);
      const Vec2 foot{character.rect.min.x, character.rect.min.y - (descender + drop) * _fontSize};
      const float slant = letter.isItalic ? .2f : 0;
      const Vec2 pen = foot + (letter.offset + Vec2{slant * area.min.y, 0}) * _fontSize;
      painter.DrawLetter(letters.texture, {pen + area.min * _fontSize, pen + area.max * _fontSize}, source,
                         behind ? behind->Alpha(ink.a) : ink, bold, slant * area.Height() * _fontSize);
    }
  };
  if (style.shadow.a > 0) drawAll(&style.shadow, .45f, .06f);
  if (style.outline.a > 0) drawAll(&style.outline, .45f, 0);
  drawAll(nullptr, 0, 0);
}

}  // namespace Engine
