#include "app-frame/localisation/LanguageTag.h"

#include "foundation/text/EnumUtility.h"

namespace Zelmor {

std::string LanguageTag::primaryLanguageSubtag() const { return ToLower(ToText(languageCode)); }

std::string LanguageTag::completeTag() const {
  return languageTag() + (IsBlank(dialectSubtag) ? "" : "-" + dialectSubtag);
}

std::optional<LanguageTag> LanguageTag::TryParse(std::string_view text) {
  const std::vector<std::string> parts = Split(text, "-");
  if (parts.size() < 2 || parts.size() > 3) return std::nullopt;
  const auto language = ParseEnumCaseInsensitive<LanguageCode>(parts[0]);
  const auto country = ParseEnumCaseInsensitive<CountryCode>(parts[1]);
  if (!language || !country) return std::nullopt;
  return LanguageTag{{*language, *country}, parts.size() == 3 ? parts[2] : ""};
}

}  // namespace Zelmor
