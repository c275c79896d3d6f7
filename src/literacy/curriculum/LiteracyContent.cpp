/*
 * Describes what a minigame step plays with, and builds content that leaves a minigame
 * unrestricted. The content type is the index of the variant's alternative, so both must keep the
 * same order.
 */
#include "literacy/curriculum/LiteracyContent.h"

#include "foundation/json/ContentRecord.h"

namespace TandrelDatabase {

void GameWordsContent::Describe(ContentRecord& record) {
  record("main_letter_set", mainLetterSet);
  record("main_phoneme_key_set", mainPhonemeKeySet);
  record("filler_letter_set", fillerLetterSet);
  record("filler_phoneme_key_set", fillerPhonemeKeySet);
  record("min_letter_count", minLetterCount);
  record("max_letter_count", maxLetterCount);
}

void LumaglyphCharactersContent::Describe(ContentRecord& record) { record("phoneme_key_set", set); }
void LettersContent::Describe(ContentRecord& record) { record("letter_set", set); }

void LiteracyContent::Describe(ContentRecord& record) {
  LiteracyContentType type = this->type();
  // Empty content writes no type, while reading always looks for one.
  if (index() || record.isReading()) record("literacy_content", type);
  record.Kind(*this, size_t(type));
}

LiteracyContent LiteracyContent::CreateUnrestricted(LiteracyContentType type) {
  switch (type) {
    case LiteracyContentType::GameWords: return GameWordsContent();
    case LiteracyContentType::LumaglyphCharacters:
      // An unrestricted set lists every key, unlike GameWords, whose defaults already allow all
      // words.
      return LumaglyphCharactersContent{PhonemeKeyUtility::Keys()};
    case LiteracyContentType::Letters: return LettersContent{LetterKeyUtility::Keys()};
    // Covers Undefined and also GPCSequence, which has no alternative in this variant.
    default: return {};
  }
}

}  // namespace TandrelDatabase
