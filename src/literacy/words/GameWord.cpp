/*
 * Builds a game word from its content node in either file format and tests it against a query. The
 * constructor reads the pronunciation first and derives the sets of phonemes and letters, the
 * letter count and the CVC flag from it. Check then compares these stored values with the query,
 * so a search needn't go through the spelling again.
 */
#include "literacy/words/GameWord.h"

#include "foundation/json/ContentRecord.h"
#include "literacy/phonics/PhonicsUtility.h"

namespace TandrelDatabase {

namespace {

/// Reads one GPC of the format 2.0, which lists a grapheme's phonemes by name.
GPC ReadSection(const ContentNode& json) {
  GPC gPC;
  std::vector<std::string> sounds;
  ContentRecord section(json);
  section("letters", gPC.grapheme);
  section("sounds", sounds);
  // A single name gives its phoneme, or MISSING if it is unknown. Several names also give MISSING,
  // as a GPC holds just one phoneme.
  if (sounds.size() == 1) gPC.phoneme = PhonemeKeyUtility::Find(sounds[0]).value_or(PhonemeKey::MISSING);
  if (sounds.size() > 1) gPC.phoneme = PhonemeKey::MISSING;
  return gPC;
}

int CountLetters(const GPCText& text) {
  // Code points are counted instead of bytes, so é is one letter although UTF-8 needs two bytes
  // for it. Punctuation doesn't count.
  return int(std::ranges::count_if(CodePoints(text.text()), [](char32_t character) {
    const bool hasAccent = character >= U'\u00C0' && character <= U'\u024F';
    return hasAccent || LetterKeyUtility::GetLetterKeyForChar(character) != LetterKey::NONE;
  }));
}

/// Whether a word's letters or phonemes are all main or filler ones, and at least one is main. An empty set
/// asks for nothing.
template <class Flags>
bool Fits(Flags own, Flags main, Flags filler) {
  // With main {S} and filler {A, T}, a word with {S, A} fits, {A, T} fails for want of a main one,
  // and {S, M} fails because M is in neither set.
  const Flags all = main | filler;
  return (all.isEmpty() || (!own.isEmpty() && own.IsWithin(all))) && (main.isEmpty() || own.Shares(main));
}

}  // namespace

GameWord::GameWord(std::string key, const ContentNode& json, bool isOldFormat) : key(std::move(key)) {
  ContentRecord record(json);
  if (isOldFormat) {
    std::vector<GPC> sections;
    json["pronunciation"].ForEach([&](const ContentNode& node) { sections.push_back(ReadSection(node)); });
    pronunciation = sections;
    record("audio", hasAudio);
    record("image", hasImage);
  } else {
    record("pronunciation", pronunciation);
    // Here the mere presence of the member counts, while the old format stores a flag.
    hasAudio = bool(json["audio"]);
    hasImage = bool(json["image"]);
  }
  record("asInPhrase", asInPhrase);
  record("difficultyValue", difficultyValue);
  record("difficultyLevel", difficultyLevel);
  record("imageDecoys", imageDecoys);
  record("decoys", decoys);
  record("rhymes", rhymes);
  record("nonRhymes", nonRhymes);
  record("confusingImages", confusingImages);

  // These must follow the reading of the pronunciation, and they don't change if it is altered
  // later.
  _phonemes = SoundsOf(pronunciation);
  _letters = LettersOf(pronunciation);
  _letterCount = CountLetters(pronunciation);
  _isCVC = PhonicsUtility::IsCVC(pronunciation);
}

bool GameWord::Check(const GameWordsQuery& query) const {
  const CompositionalQuery& composition = query.composition;
  // The test for an empty pronunciation comes first because the first sound is read from element 0
  // below.
  return !pronunciation.isEmpty() && Has(query.external) && (_isCVC || !query.isCVC) &&
         (!query.firstSounds || query.firstSounds->Has(pronunciation[0].phoneme)) &&
         Fits(_phonemes, composition.mainPhonemes, composition.fillerPhonemes) &&
         Fits(_letters, composition.mainLetters, composition.fillerLetters) &&
         query.length.Allows(_letterCount, int(pronunciation.count()));
}

bool GameWord::Has(ExternalQuery asked) const {
  // A flag that isn't asked for always passes. If 3 is asked, HasAudio and HasImage, then 3 & 4 is
  // 0 and image decoys don't matter.
  const auto suits = [&](ExternalQuery one, bool isThere) { return isThere || !(int(asked) & int(one)); };
  return suits(ExternalQuery::HasAudio, hasAudio) && suits(ExternalQuery::HasImage, hasImage) &&
         suits(ExternalQuery::HasImageDecoys, !imageDecoys.empty()) &&
         suits(ExternalQuery::HasDecoys, !decoys.empty());
}

}  // namespace TandrelDatabase
