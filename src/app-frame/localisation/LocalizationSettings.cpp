#include "app-frame/localisation/LocalizationSettings.h"

#include <algorithm>

namespace Zelmor {

LanguageTag LocalizationSettings::currentDialect() {
  return Instance()._currentDialect.value_or(nonLocalizedFallbackDialect());
}

bool LocalizationSettings::TrySetDialect(std::string_view dialectCode) {
  const std::optional<LanguageTag> dialect = LanguageTag::TryParse(dialectCode);
  if (dialect) Instance()._currentDialect = dialect;
  return dialect.has_value();
}

/// The first fallback with the same `part` as the tag, or else the tag itself.
static LanguageTag Fallback(const std::vector<LanguageTag>& fallbacks, const LanguageTag& tag,
                            std::string (LanguageTag::*part)() const) {
  const auto found = std::ranges::find(fallbacks, (tag.*part)(), part);
  return found == fallbacks.end() ? tag : *found;
}

LanguageTag LocalizationSettings::GetLocalization(LocalizationType localizationType) {
  const LocalizationSettings& settings = Instance();
  switch (localizationType) {
    using enum LocalizationType;
    case LocalizeByDialect:
    case LocalizeByPrimaryLanguage:
    case LocalizeByRegionalLanguage: return currentDialect();
    case LocalizeByPrimaryLanguageFallback:
      return Fallback(settings.primaryLanguageFallbacks, currentDialect(),
                      &LanguageTag::primaryLanguageSubtag);
    case LocalizeByRegionalLanguageFallback:
      return Fallback(settings.regionalLanguageFallbacks, currentDialect(), &LanguageTag::languageTag);
    default: return nonLocalizedFallbackDialect();
  }
}

std::string Localize(const std::string& label, LocalizationType localizationType, char separator) {
  const LanguageTag tag = LocalizationSettings::GetLocalization(localizationType);
  const std::string start = label + separator;
  switch (localizationType) {
    using enum LocalizationType;
    case LocalizeByPrimaryLanguage:
    case NonLocalizedFallbackPrimaryLanguage: return start + tag.primaryLanguageSubtag();
    case LocalizeByRegionalLanguage:
    case NonLocalizedFallbackRegionalLanguage: return start + tag.languageTag();
    default: return start + tag.completeTag();
  }
}

std::string Localize(const AssetKey& assetKey, LocalizationType localizationType, char separator) {
  return Localize(assetKey.ToString(), localizationType, separator);
}

}  // namespace Zelmor
