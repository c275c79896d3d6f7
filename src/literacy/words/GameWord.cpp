#include "literacy/words/GameWord.h"

#include "literacy/phonics/PhonicsUtility.h"

namespace TandrelDatabase {

namespace {

/// One piece of the old format: its letters, and its sounds by name.
GPC ReadSection(const ContentNode& section) {
  const std::vector<std::string> sounds = section["sounds"].texts();
  GPC gPC{section["letters"].text()};
  if (sounds.size() == 1) gPC.phoneme = PhonemeKeyUtility::Find(sounds[0]).value_or(PhonemeKey::MISSING);
  if (sounds.size() > 1) gPC.phoneme = PhonemeKey::MISSING;
  return gPC;
}

int CountLetters(const GPCText& text) {
  int count = 0;
  for (const char character : text.text()) {
    count += LetterKeyUtility::GetLetterKeyForChar(uint8_t(character)) != LetterKey::NONE;
  }
  return count;
}

/// Whether a word's own units suit a query's.
template <class Flags>
bool Fits(Flags own, Flags main, Flags filler) {
  const Flags all = main | filler;
  return (all.isEmpty() || (!own.isEmpty() && own.IsWithin(all))) && (main.isEmpty() || own.Shares(main));
}

}  // namespace

GameWord::GameWord(std::string key, const ContentNode& json, bool isOldFormat)
    : key(std::move(key)),
      asInPhrase(json["asInPhrase"].text()),
      pronunciation(isOldFormat ? json["pronunciation"].list<GPC>(&ReadSection)
                                : GPCText::Parse(json["pronunciation"].text())),
      difficultyValue(json["difficultyValue"].number()),
      difficultyLevel(json["difficultyLevel"].integer()),
      hasAudio(isOldFormat ? json["audio"].boolean() : bool(json["audio"])),
      hasImage(isOldFormat ? json["image"].boolean() : bool(json["image"])),
      imageDecoys(json["imageDecoys"].texts()),
      decoys(json["decoys"].texts()),
      rhymes(json["rhymes"].texts()),
      nonRhymes(json["nonRhymes"].texts()),
      confusingImages(json["confusingImages"].texts()),
      _phonemes(SoundsOf(pronunciation)),
      _letters(LettersOf(pronunciation)),
      _letterCount(CountLetters(pronunciation)),
      _isCVC(PhonicsUtility::IsCVC(pronunciation)) {}

bool GameWord::Check(const GameWordsQuery& query) const {
  const CompositionalQuery& composition = query.composition;
  return !pronunciation.isEmpty() && Has(query.external) && (_isCVC || !query.isCVC) &&
         (!query.firstSounds || query.firstSounds->Has(pronunciation[0].phoneme)) &&
         Fits(_phonemes, composition.mainPhonemes, composition.fillerPhonemes) &&
         Fits(_letters, composition.mainLetters, composition.fillerLetters) &&
         query.length.Allows(_letterCount, int(pronunciation.count()));
}

bool GameWord::Has(ExternalQuery asked) const {
  const auto suits = [&](ExternalQuery one, bool isThere) { return isThere || !(int(asked) & int(one)); };
  return suits(ExternalQuery::HasAudio, hasAudio) && suits(ExternalQuery::HasImage, hasImage) &&
         suits(ExternalQuery::HasImageDecoys, !imageDecoys.empty()) &&
         suits(ExternalQuery::HasDecoys, !decoys.empty());
}

}  // namespace TandrelDatabase
