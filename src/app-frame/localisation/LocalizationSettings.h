#pragma once

#include "app-frame/catalogue/AssetKey.h"
#include "app-frame/localisation/LanguageTag.h"
#include "foundation/tools/ScriptableConfigBase.h"

namespace Zelmor {

/// Chooses the language tag that `Localize` appends to an asset's name.
NAMED_ENUM(LocalizationType, LocalizeByDialect, LocalizeByPrimaryLanguage, LocalizeByPrimaryLanguageFallback,
           LocalizeByRegionalLanguage, LocalizeByRegionalLanguageFallback, NonLocalizedFallback,
           NonLocalizedFallbackPrimaryLanguage, NonLocalizedFallbackRegionalLanguage)

/// The learner's dialect, and the fallbacks for content that doesn't exist in it.
class LocalizationSettings : public ScriptableConfigBase<LocalizationSettings> {
 public:
  LanguageTag nonLocalizedFallback{{LanguageCode::En, CountryCode::GB}, {}};
  /// The tags that stand in for all dialects of a language ("en"), and of a regional language ("en-GB"). The
  /// first match counts.
  std::vector<LanguageTag> primaryLanguageFallbacks, regionalLanguageFallbacks;

  static LanguageTag nonLocalizedFallbackDialect() { return Instance().nonLocalizedFallback; }
  static LanguageTag currentDialect();
  /// Returns false, and keeps the current dialect, if the text is no language tag.
  static bool TrySetDialect(std::string_view dialectCode);
  static LanguageTag GetLocalization(LocalizationType localizationType);

 private:
  std::optional<LanguageTag> _currentDialect;
};

/// Appends a language tag to the name of some content: "gamewords" becomes "gamewords.en-GB".
std::string Localize(const std::string& label, LocalizationType localizationType, char separator = '.');
std::string Localize(const AssetKey& assetKey, LocalizationType localizationType, char separator = '.');

}  // namespace Zelmor
