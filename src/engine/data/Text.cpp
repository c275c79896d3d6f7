#include "engine/data/Text.h"

#include <charconv>
#include <cmath>
#include <random>

namespace Engine {

namespace {

constexpr std::string_view blanks = " \t\n\v\f\r";
constexpr char32_t unreadable = U'\uFFFD';

/// Takes one code point off the front of the text; a byte that fits nowhere counts as one unreadable.
char32_t TakeCodePoint(std::string_view& text) {
  const auto first = uint8_t(text[0]);
  const size_t length = first < 0x80       ? 1
                        : first >> 5 == 6  ? 2
                        : first >> 4 == 14 ? 3
                        : first >> 3 == 30 ? 4
                                           : 0;
  char32_t code = length == 1 ? first : first & (0x7F >> length);
  bool isSound = length > 0 && length <= text.size();
  for (size_t i = 1; isSound && i < length; ++i) {
    isSound = (uint8_t(text[i]) & 0xC0) == 0x80;
    code = code << 6 | (text[i] & 0x3F);
  }
  constexpr char32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};
  isSound = isSound && code >= smallest[length] && code <= 0x10FFFF && (code < 0xD800 || code > 0xDFFF);
  text.remove_prefix(isSound ? length : 1);
  return isSound ? code : unreadable;
}

bool HasCasePairs(char32_t code) { return code >= 0x100 && code <= 0x17F && code != 0x130 && code != 0x131; }

/// In most of the Latin letters beyond U+00FF, a capital stands right before its small letter.
bool IsCapitalEven(char32_t code) { return code < 0x139 || (code > 0x148 && code < 0x179); }

char32_t ToLower(char32_t code) {
  if ((code >= 'A' && code <= 'Z') || (code >= 0xC0 && code <= 0xDE && code != 0xD7)) return code + 32;
  if (code == 0x178) return 0xFF;
  if (HasCasePairs(code) && code != 0x138 && code != 0x149 && code != 0x17F) {
    return (code % 2 == 0) == IsCapitalEven(code) ? code + 1 : code;
  }
  return code;
}

char32_t ToUpper(char32_t code) {
  if ((code >= 'a' && code <= 'z') || (code >= 0xE0 && code <= 0xFE && code != 0xF7)) return code - 32;
  if (code == 0xFF) return 0x178;
  return code > 0x100 && ToLower(code - 1) == code ? code - 1 : code;
}

void Append(std::string& text, char32_t code) {
  if (code < 0x80) {
    text += char(code);
    return;
  }
  const int following = code < 0x800 ? 1 : code < 0x10000 ? 2 : 3;
  text += char(0xFF00 >> (following + 1) | code >> 6 * following);
  for (int i = following; i-- > 0;) text += char(0x80 | (code >> 6 * i & 0x3F));
}

std::string WithEach(std::string_view text, char32_t (*change)(char32_t)) {
  std::string changed;
  while (!text.empty()) Append(changed, change(TakeCodePoint(text)));
  return changed;
}

}  // namespace

std::u32string CodePoints(std::string_view text) {
  std::u32string codePoints;
  while (!text.empty()) codePoints += TakeCodePoint(text);
  return codePoints;
}

std::string ToUTF8(std::u32string_view codePoints) {
  std::string text;
  for (const char32_t code : codePoints) Append(text, code);
  return text;
}

std::string_view Trim(std::string_view text) {
  const size_t start = text.find_first_not_of(blanks);
  if (start == text.npos) return {};
  return text.substr(start, text.find_last_not_of(blanks) + 1 - start);
}

bool IsBlank(std::string_view text) { return Trim(text).empty(); }

std::vector<std::string> Split(std::string_view text, std::string_view separator) {
  std::vector<std::string> pieces;
  size_t start = 0;
  for (size_t end; (end = text.find(separator, start)) != text.npos; start = end + separator.size()) {
    pieces.emplace_back(text.substr(start, end - start));
  }
  pieces.emplace_back(text.substr(start));
  return pieces;
}

std::string Join(const std::vector<std::string>& pieces, std::string_view separator) {
  std::string text;
  for (const std::string& piece : pieces) {
    if (&piece != &pieces.front()) text += separator;
    text += piece;
  }
  return text;
}

std::string Replace(std::string_view text, std::string_view old, std::string_view replacement) {
  return Join(Split(text, old), replacement);
}

std::string ToLower(std::string_view text) { return WithEach(text, &ToLower); }
std::string ToUpper(std::string_view text) { return WithEach(text, &ToUpper); }

/// The text's bytes are the coefficients of a polynomial. Two texts agree at few of all places.
uint64_t SecretHash(std::string_view text) {
  constexpr uint64_t prime = 4'294'967'291;
  static const uint64_t place = std::random_device()() % prime;
  uint64_t value = 1;
  for (const char byte : text) value = (value * place + uint8_t(byte)) % prime;
  return value;
}

template <Number T>
std::optional<T> ParseNumber(std::string_view text) {
  text = Trim(text);
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  T number;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return number;
}

template <Number T>
std::string ToText(T number) {
  char text[64];
  std::to_chars_result result;
  if constexpr (std::integral<T>) {
    result = std::to_chars(text, std::end(text), number);
  } else {
    const T size = std::abs(number);
    const bool isPlain = size == 0 || (size >= T(1e-5) && size < T(1e15));
    result = std::to_chars(text, std::end(text), number,
                           isPlain ? std::chars_format::fixed : std::chars_format::scientific);
  }
  return std::string(text, result.ptr);
}

#define NUMBER(T)                                             \
  template std::optional<T> ParseNumber<T>(std::string_view); \
  template std::string ToText<T>(T);
NUMBER(short)
NUMBER(unsigned short)
NUMBER(int)
NUMBER(unsigned)
NUMBER(long)
NUMBER(unsigned long)
NUMBER(long long)
NUMBER(unsigned long long)
NUMBER(float)
NUMBER(double)
#undef NUMBER

}  // namespace Engine
