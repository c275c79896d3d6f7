#pragma once

#include "app-frame/catalogue/AssetKey.h"
#include "app-frame/localisation/LanguageTag.h"
#include "foundation/tools/ScriptableConfigBase.h"

namespace Zelmor {

/// Which language an asset's name ends in.
NAMED_ENUM(LocalizationType, LocalizeByDialect, LocalizeByPrimaryLanguage, LocalizeByPrimaryLanguageFallback,
           LocalizeByRegionalLanguage, LocalizeByRegionalLanguageFallback, NonLocalizedFallback,
           NonLocalizedFallbackPrimaryLanguage, NonLocalizedFallbackRegionalLanguage)

/// The dialect that the learner speaks, and what serves where there is nothing in it.
class LocalizationSettings : public ScriptableConfigBase<LocalizationSettings> {
 public:
  LanguageTag nonLocalizedFallback{{LanguageCode::En, CountryCode::GB}, {}};
  /// For each language, and for each region's language, what is taken in their place; the first one counts.
  std::vector<LanguageTag> primaryLanguageFallbacks, regionalLanguageFallbacks;

  static LanguageTag nonLocalizedFallbackDialect() { return Instance().nonLocalizedFallback; }
  static LanguageTag currentDialect();
  /// Keeps the present dialect when the text is no language tag.
  static bool TrySetDialect(std::string_view dialectCode);
  static LanguageTag GetLocalization(LocalizationType localizationType);

 private:
  std::optional<LanguageTag> _currentDialect;
};

/// "gamewords.en-GB": where the content of that language is found.
std::string Localize(const std::string& label, LocalizationType localizationType, char separator = '.');
std::string Localize(const AssetKey& assetKey, LocalizationType localizationType, char separator = '.');

}  // namespace Zelmor
