/*
 * Brings the short and long forms of a hexadecimal color to eight digits, then reads them as one
 * number and splits it into four parts from 0 to 1.
 */
#include "engine/data/HexColor.h"

#include <charconv>
#include <string>

namespace Engine {

std::optional<Color> ParseHexColor(std::string_view text) {
  if (!text.starts_with('#')) return std::nullopt;

  std::string digits;
  // "#F80" has at most five characters, so its digits double to "FF8800"; the next line adds full
  // alpha.
  for (const char digit : text.substr(1)) digits.append(text.size() <= 5 ? 2 : 1, digit);
  if (digits.size() == 6) digits += "FF";
  uint32_t bits = 0;
  const char* const end = digits.data() + digits.size();
  // The length check also refuses a lone "#", and stopping before the end means a character wasn't
  // a hexadecimal digit.
  if (digits.size() != 8 || std::from_chars(digits.data(), end, bits, 16).ptr != end) return std::nullopt;
  const auto part = [&](int shift) { return float(bits >> shift & 255) / 255; };
  return Color{part(24), part(16), part(8), part(0)};
}

}  // namespace Engine
