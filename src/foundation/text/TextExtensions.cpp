#include "foundation/text/TextExtensions.h"

#include <algorithm>
#include <cmath>

#include "engine/data/Format.h"

namespace Zelmor {

/// The index just past the field that begins at `start`.
static size_t EndOfField(std::string_view line, size_t start) {
  for (size_t i = start + 1; start < line.size() && line[start] == '"' && i < line.size(); ++i) {
    if (line[i] != '"') continue;
    if (!line.substr(i + 1).starts_with('"')) return i + 1;
    ++i;  // a doubled quotation mark doesn't end the field
  }
  return std::min(line.find(',', start), line.size());
}

std::vector<std::string> SplitCSV(std::string_view line) {
  std::vector<std::string> fields;
  for (size_t start = 0;; ++start) {
    const size_t end = EndOfField(line, start);
    fields.emplace_back(line.substr(start, end - start));
    start = line.find(',', end);
    if (start == line.npos) return fields;
  }
}

bool ContainsCaseInsensitive(std::string_view text, std::string_view part) {
  return ToLower(text).find(ToLower(part)) != std::string::npos;
}

std::string ToPlainText(std::string_view text) {
  std::string plain;
  while (!text.empty()) {
    const size_t open = std::min(text.find('<'), text.size());
    const size_t close = text.find_first_of(">\n", open);
    const bool isTag = close != text.npos && text[close] == '>';
    plain += text.substr(0, isTag ? open : open + 1);
    text.remove_prefix(isTag ? close + 1 : std::min(open + 1, text.size()));
  }
  return plain;
}

std::string ColorTag(std::string_view text, Color color) {
  const auto channel = [](float value) { return std::lround(std::clamp(value, 0.f, 1.f) * 255); };
  return Format("<color=\"#{0:X2}{1:X2}{2:X2}\">{3}</color>", channel(color.r), channel(color.g),
                channel(color.b), text);
}

std::string BoldfaceTag(std::string_view text) { return Format("<b>{0}</b>", text); }
std::string ItalicsTag(std::string_view text) { return Format("<i>{0}</i>", text); }

}  // namespace Zelmor
