#include "app-frame/localisation/LanguageTag.h"

#include "foundation/text/EnumUtility.h"

namespace Zelmor {

std::string LanguageTag::primaryLanguageSubtag() const { return ToLower(ToText(languageCode)); }

std::string LanguageTag::completeTag() const {
  return languageTag() + (IsBlank(dialectSubtag) ? "" : "-" + dialectSubtag);
}

void LanguageTag::SetParse(std::string_view text) {
  const std::vector<std::string> parts = Split(text, "-");
  if (parts.size() < 2 || parts.size() > 3) {
    throw ArgumentError("[Localization] Invalid input string format.", "text");
  }
  const auto language = ParseEnumCaseInsensitive<LanguageCode>(parts[0]);
  const auto country = ParseEnumCaseInsensitive<CountryCode>(parts[1]);
  if (!language || !country) throw ArgumentError("[Localization] Failed to parse input string.", "text");
  *this = {{*language, *country}, parts.size() == 3 ? parts[2] : ""};
}

std::optional<LanguageTag> LanguageTag::TryParse(std::string_view text) {
  try {
    LanguageTag tag;
    tag.SetParse(text);
    return tag;
  } catch (const ArgumentError&) {
    return std::nullopt;
  }
}

}  // namespace Zelmor
