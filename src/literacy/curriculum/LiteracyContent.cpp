#include "literacy/curriculum/LiteracyContent.h"

namespace TandrelDatabase {

LiteracyContent ReadLiteracyContent(const ContentNode& json) {
  switch (json["literacy_content"].value(LiteracyContentType::Undefined)) {
    case LiteracyContentType::GameWords:
      return GameWordsContent{
          json["main_letter_set"].values<LetterKey>(),   json["main_phoneme_key_set"].values<PhonemeKey>(),
          json["filler_letter_set"].values<LetterKey>(), json["filler_phoneme_key_set"].values<PhonemeKey>(),
          json["min_letter_count"].integer(0),           json["max_letter_count"].integer(0)};
    case LiteracyContentType::LumaglyphCharacters:
      return LumaglyphCharactersContent{json["phoneme_key_set"].values<PhonemeKey>()};
    case LiteracyContentType::Letters: return LettersContent{json["letter_set"].values<LetterKey>()};
    default: return {};
  }
}

LiteracyContent UnrestrictedLiteracyContent(LiteracyContentType type) {
  switch (type) {
    case LiteracyContentType::GameWords: return GameWordsContent();
    case LiteracyContentType::LumaglyphCharacters:
      return LumaglyphCharactersContent{PhonemeKeyUtility::Keys()};
    case LiteracyContentType::Letters: return LettersContent{LetterKeyUtility::Keys()};
    default: return {};
  }
}

}  // namespace TandrelDatabase
