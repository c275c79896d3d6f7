#include "app-frame/validation/TextValidation.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/data/JSONNode.h"
#include "engine/device/Content.h"
#include "engine/device/Files.h"
#include "engine/text/Shaping.h"
#include "foundation/json/JSONUtility.h"

namespace Zelmor {

static bool IsOf(char32_t code, char32_t first, char32_t last) { return code >= first && code <= last; }
static bool IsDigit(char32_t code) { return IsOf(code, '0', '9'); }
static bool IsLetter(char32_t code) { return IsOf(code, 'a', 'z') || IsOf(code, 'A', 'Z'); }

/// Letters of other alphabets don't count as symbols; currency signs, arrows and emoji do.
static bool IsSymbol(char32_t code) {
  if (code < 0x80) return !IsLetter(code) && !IsDigit(code) && code != '_';
  return code < 0xC0 || code == U'×' || code == U'÷' || IsOf(code, 0x2000, 0x2BFF) || code >= 0x1F000;
}

bool EmailTextValidation::Validate(const std::string& text) {
  const auto isMadeOf = [](std::string_view part, std::string_view others) {
    return !part.empty() && std::ranges::all_of(part, [&](char character) {
      return IsLetter(character) || IsDigit(character) || others.find(character) != others.npos;
    });
  };
  const std::vector<std::string> parts = Split(text, "@");
  return parts.size() == 2 && isMadeOf(parts[0], ".!#$%&'*+-/=?^_`{|}~") &&
         std::ranges::all_of(Split(parts[1], "."), [&](const auto& part) { return isMadeOf(part, "-"); });
}

bool NonEmptyTextValidation::Validate(const std::string& text) { return !IsBlank(text); }

bool WritableTextValidation::Validate(const std::string& text) {
  constexpr unsigned missing = 0;
  return !IsBlank(text) && std::ranges::none_of(Shape(CodePoints(text), false),
                                                [](const Glyph& glyph) { return glyph.index == missing; });
}

bool StringComparisonTextValidation::Validate(const std::string& text) {
  const std::string other = toCompare;
  return ignoreCase ? ToLower(text) == ToLower(other) : text == other;
}

bool PasswordTextValidation::Validate(const std::string& text) {
  const std::u32string codes = CodePoints(text);
  const auto has = [&](auto isWanted) { return std::ranges::any_of(codes, isWanted); };
  return int(codes.size()) >= minCharLength &&
         (!lowerCase || has([](char32_t code) { return IsOf(code, 'a', 'z'); })) &&
         (!upperCase || has([](char32_t code) { return IsOf(code, 'A', 'Z'); })) &&
         (!number || has(IsDigit)) && (!symbol || has(IsSymbol)) && (!letters || has(IsLetter)) &&
         (!numberOrSymbol || has([](char32_t code) { return IsDigit(code) || IsSymbol(code); }));
}

const std::vector<std::string>& NoProfanityTextValidation::Profanities() {
  if (_profanities) return *_profanities;
  _profanities.emplace();
  Guard("list of profanities", [&] {
    const JSONNode list = JSONNode::Parse(ReadFile(ContentFile(profanityList)));
    _profanities = JSONUtility::Extract<std::vector<std::string>>(list["profanities"]);
  });
  return *_profanities;
}

bool NoProfanityTextValidation::Validate(const std::string& text) {
  const auto folded = [this](const std::string& word) { return caseSensitive ? word : ToLower(word); };
  return std::ranges::none_of(Profanities(), [&, whole = folded(text)](const std::string& word) {
    return wholeWordsOnly ? whole == folded(word) : whole.find(folded(word)) != whole.npos;
  });
}

}  // namespace Zelmor
