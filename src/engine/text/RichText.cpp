#include "engine/text/RichText.h"

#include <utility>

#include "engine/data/Text.h"

namespace Engine {

static bool Take(std::u32string_view& text, std::u32string_view tag) {
  if (!text.starts_with(tag)) return false;
  text.remove_prefix(tag.size());
  return true;
}

static std::optional<Color> TakeColorTag(std::u32string_view& text) {
  std::u32string_view rest = text;
  if (!Take(rest, U"<color=")) return {};
  const bool isQuoted = Take(rest, U"\"");
  if (!Take(rest, U"#")) return {};
  unsigned hex = 0;
  for (int digits = 0; digits < 6; ++digits, rest.remove_prefix(1)) {
    const size_t value = std::u32string_view(U"0123456789abcdefABCDEF").find(rest.empty() ? U' ' : rest[0]);
    if (value == rest.npos) return {};
    hex = hex << 4 | (value < 16 ? value : value - 6);
  }
  if (!Take(rest, isQuoted ? U"\">" : U">")) return {};
  text = rest;
  return operator""_rgb(hex);
}

std::vector<TaggedCharacter> ReadRichText(std::string_view text) {
  const std::u32string codePoints = CodePoints(text);
  std::vector<TaggedCharacter> shown;
  shown.reserve(codePoints.size());
  TaggedCharacter next;
  std::vector<std::optional<Color>> outerColors;
  for (std::u32string_view rest = codePoints; !rest.empty();) {
    if (Take(rest, U"<plain>")) {
      for (const char32_t code : std::exchange(rest, {})) {
        next.code = code;
        shown.push_back(next);
      }
    } else if (Take(rest, U"<b>")) {
      next.isBold = true;
    } else if (Take(rest, U"</b>")) {
      next.isBold = false;
    } else if (Take(rest, U"<i>")) {
      next.isItalic = true;
    } else if (Take(rest, U"</i>")) {
      next.isItalic = false;
    } else if (const std::optional<Color> color = TakeColorTag(rest)) {
      outerColors.push_back(next.color);
      next.color = color;
    } else if (!outerColors.empty() && Take(rest, U"</color>")) {
      next.color = outerColors.back();
      outerColors.pop_back();
    } else {
      next.code = rest[0];
      shown.push_back(next);
      rest.remove_prefix(1);
    }
  }
  return shown;
}

std::string Verbatim(const std::string& text) {
  return text.find('<') == text.npos ? text : "<plain>" + text;
}

}  // namespace Engine
