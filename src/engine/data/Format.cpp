/*
 * Fills the numbered places of a format string with arguments. `FormatWith` walks the format and
 * hands the part after a colon to the argument's `Write`, which returns text as it is and sends
 * numbers on to `WriteNumber`. Zero patterns work on the decimal digits as text, without the sign,
 * which is put back at the end. Malformed input ends in a FormatError.
 */
#include "engine/data/Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/core/Error.h"

namespace Engine {

namespace {

[[noreturn]] void Refuse(std::string_view format) {
  throw FormatError("Malformed format: " + std::string(format));
}

std::string Padded(std::string digits, size_t length) {
  return digits.size() < length ? std::string(length - digits.size(), '0') + digits : digits;
}

/// Cuts a number written without sign to so many decimals; a half goes up.
std::string Rounded(std::string digits, size_t decimals) {
  size_t point = digits.find('.');
  // The point's place is taken before the point is added: "12" has it at 2.
  if (point == digits.npos) point = digits.size(), digits += '.';
  // The extra zero ensures that there is a digit after the last one kept, which decides the
  // rounding.
  digits += std::string(decimals + 1, '0');
  const bool goesUp = digits[point + 1 + decimals] >= '5';
  digits.resize(point + 1 + decimals);
  if (goesUp) {
    auto digit = digits.rbegin();
    // Carries over nines and the point: "9.96" to one decimal is cut to "9.9", becomes "0.0" and
    // gets a 1 in front, giving "10.0".
    for (; digit != digits.rend() && (*digit == '9' || *digit == '.'); ++digit) {
      if (*digit == '9') *digit = '0';
    }
    if (digit == digits.rend()) {
      digits.insert(0, "1");
    } else {
      ++*digit;
    }
  }
  // Without decimals the point is still at the end here, as in "3." from "2.5".
  if (decimals == 0) digits.pop_back();
  return digits;
}

/// The number written by a pattern of zeros, such as "00" or "0.0".
std::string ByZeros(double number, std::string digits, std::string_view pattern) {
  if (pattern.find_first_not_of("0.") != pattern.npos || std::ranges::count(pattern, '.') > 1)
    Refuse(pattern);
  const size_t point = std::min(pattern.find('.'), pattern.size());
  // "0.0" has its point at 1 and one decimal; "00" has no point, so `point` is 2 and there are no
  // decimals.
  const size_t decimals = pattern.size() - std::min(point + 1, pattern.size());
  digits = Rounded(digits, decimals);
  digits = Padded(digits, point + (decimals ? decimals + 1 : 0));
  // What rounds to zero loses its minus: -0.04 by "0.0" is "0.0".
  const bool isZero = digits.find_first_not_of("0.") == digits.npos;
  return number < 0 && !isZero ? "-" + digits : digits;
}

template <class T>
std::string WriteNumber(T number, std::string_view pattern) {
  if (pattern.empty()) return ToText(number);
  if constexpr (std::integral<T>) {
    if (pattern[0] == 'X' || pattern[0] == 'D') {
      // "X2" asks for two digits and "X" for one. A length that can't be read counts as 0, so
      // nothing is padded.
      const size_t length = pattern.size() > 1 ? ParseNumber<unsigned>(pattern.substr(1)).value_or(0) : 1;
      char digits[32];
      // Negating after the cast gives the right size even for the lowest int64_t. In hexadecimal a
      // negative number shows its 64 bits, so -1 is sixteen Fs.
      const auto size = pattern[0] == 'X' || number >= 0 ? uint64_t(number) : -uint64_t(number);
      const auto end = std::to_chars(digits, std::end(digits), size, pattern[0] == 'X' ? 16 : 10).ptr;
      return (pattern[0] == 'D' && number < 0 ? "-" : "") + Padded(ToUpper(std::string(digits, end)), length);
    }
    return ByZeros(number, ToText(number).substr(number < 0), pattern);
  } else {
    if (!std::isfinite(number)) return ToText(number);
    // Fixed notation can be long: the largest double has 309 digits before the point.
    char digits[512];
    const auto end = std::to_chars(digits, std::end(digits), std::abs(number), std::chars_format::fixed).ptr;
    return ByZeros(number, std::string(digits, end), pattern);
  }
}

}  // namespace

// The pattern has no effect on text, and so none on booleans and other arguments that were turned
// into text when constructed.
std::string FormatArgument::Write(std::string_view pattern) const {
  return std::visit(
      [&](const auto& value) -> std::string {
        if constexpr (std::same_as<decltype(value), const std::string&>) {
          return value;
        } else {
          return WriteNumber(value, pattern);
        }
      },
      _value);
}

std::string FormatWith(std::string_view format, std::span<const FormatArgument> arguments) {
  std::string text;
  for (size_t i = 0; i < format.size(); ++i) {
    const char next = format[i];
    if (next != '{' && next != '}') {
      text += next;
    } else if (i + 1 < format.size() && format[i + 1] == next) {
      // Takes the first brace of a pair and steps onto the second, which the loop then passes
      // over.
      text += format[i++];
    } else {
      const size_t end = format.find('}', i);
      if (next == '}' || end == format.npos) Refuse(format);
      const std::string_view place = format.substr(i + 1, end - i - 1);
      const size_t colon = std::min(place.find(':'), place.size());
      const std::optional<unsigned> number = ParseNumber<unsigned>(place.substr(0, colon));
      if (!number || *number >= arguments.size()) Refuse(format);
      // For "0:0.0" the colon is at 1 and the pattern is "0.0". Without a colon the pattern is
      // empty and the number is written plainly.
      text += arguments[*number].Write(place.substr(std::min(colon + 1, place.size())));
      i = end;
    }
  }
  return text;
}

std::string ToText(Vec2 value) { return Format("({0:0.0}, {1:0.0})", value.x, value.y); }
std::string ToText(Vec3 value) { return Format("({0:0.0}, {1:0.0}, {2:0.0})", value.x, value.y, value.z); }

}  // namespace Engine
