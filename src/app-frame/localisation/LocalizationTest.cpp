#include "app-frame/localisation/LocalizationSettings.h"
#include "engine/test/TestApp.h"

namespace Zelmor {

class LocalizationTest : public TestApp {};

TEST_F(LocalizationTest, LanguageTags) {
  for (const auto& [text, tag] : std::map<std::string, std::string>{{"en-GB", "en-GB"},
                                                                    {"EN-gb", "en-GB"},
                                                                    {"en-GB-north", "en-GB-north"},
                                                                    {"en", ""},
                                                                    {"", ""},
                                                                    {"en-GB-north-x", ""},
                                                                    {"xx-GB", ""},
                                                                    {"en-XX", ""}}) {
    const auto parsed = LanguageTag::TryParse(text);
    EXPECT_EQ(parsed ? parsed->ToString() : "", tag) << text;
  }
}

TEST_F(LocalizationTest, ATagSaysWhatIsWrongWithAText) {
  LanguageTag tag = *LanguageTag::TryParse("en-GB-north");
  for (const auto& [text, error] : {std::pair{"en", "[Localization] Invalid input string format."},
                                    {"xx-GB", "[Localization] Failed to parse input string."}}) {
    try {
      tag.SetParse(text);
      ADD_FAILURE() << text;
    } catch (const ArgumentError& caught) {
      EXPECT_STREQ(caught.what(), error);
    }
  }
  EXPECT_EQ(tag.ToString(), "en-GB-north");
}

TEST_F(LocalizationTest, NamesEndInALanguage) {
  const ConfigOf<LocalizationSettings> settings;
  settings->primaryLanguageFallbacks = {*LanguageTag::TryParse("en-GB"), *LanguageTag::TryParse("en-US")};
  settings->regionalLanguageFallbacks = {*LanguageTag::TryParse("en-AU-south")};
  const auto all = [] {
    std::string names;
    for (const auto type : EnumNames<LocalizationType>::All()) names += Localize("a", type) + " ";
    return names;
  };
  EXPECT_EQ(all(), "a.en-GB a.en a.en-GB a.en-GB a.en-GB a.en-GB a.en a.en-GB ");
  EXPECT_TRUE(LocalizationSettings::TrySetDialect("en-AU-north"));
  EXPECT_FALSE(LocalizationSettings::TrySetDialect("north"));
  EXPECT_EQ(all(), "a.en-AU-north a.en a.en-GB a.en-AU a.en-AU-south a.en-GB a.en a.en-GB ");
  EXPECT_EQ(Localize(AssetKey{"words", "cat", 1}, LocalizationType::NonLocalizedFallback, '_'),
            "words.cat.1_en-GB");
}

}  // namespace Zelmor
