#include "minigame/models/words/GameWordsSearchQuery.h"

#include "engine/data/Format.h"
#include "foundation/collections/ListExtensions.h"

namespace Tandrel {

namespace {

template <class Key>
std::vector<Key> Union(const std::vector<Key>& main, const std::vector<Key>& filler) {
  std::vector<Key> all;
  for (const std::vector<Key>* keys : {&main, &filler}) {
    for (const Key key : *keys) {
      if (!Contains(all, key)) all.push_back(key);
    }
  }
  return all;
}

template <class Key>
std::string Names(const std::vector<Key>& keys) {
  std::vector<std::string> names;
  for (const Key key : keys) names.push_back(ToText(key));
  return keys.empty() ? "NULL" : Join(names, ",");
}

}  // namespace

std::vector<PhonemeKey> GameWordsSearchQuery::allPhonemes() const {
  return Union(mainPhonemes, fillerPhonemes);
}
std::vector<LetterKey> GameWordsSearchQuery::allLetters() const { return Union(mainLetters, fillerLetters); }

CompositionalQuery GameWordsSearchQuery::GetCompositionalQuery() const {
  if (isEmpty()) return CompositionalQuery::all;
  return {mainPhonemes, mainLetters, fillerPhonemes, fillerLetters};
}

LengthLimitParameter GameWordsSearchQuery::GetLengthLimitParameter() const {
  return isEmpty() ? LengthLimitParameter()
                   : LengthLimitParameter::LimitByLetterCount(minLetters, maxLetters);
}

void GameWordsSearchQuery::LoadContents(const LiteracyContent& content) {
  const auto openIfEmpty = [this] {
    if (isEmpty()) *this = {1, 30, {}, {}, PhonemeKeyUtility::Keys(), LetterKeyUtility::Keys()};
  };
  if (const auto* words = std::get_if<GameWordsContent>(&content)) {
    *this = {words->minLetterCount, words->maxLetterCount,      words->mainPhonemeKeySet,
             words->mainLetterSet,  words->fillerPhonemeKeySet, words->fillerLetterSet};
  } else if (const auto* sounds = std::get_if<LumaglyphCharactersContent>(&content)) {
    openIfEmpty();
    mainPhonemes = sounds->set;
  } else if (const auto* letters = std::get_if<LettersContent>(&content)) {
    openIfEmpty();
    mainLetters = letters->set;
  }
}

std::string GameWordsSearchQuery::ToString() const {
  return Format("Query: {0}{1}Main Letters: {2}Main Phonemes: {3}Filler Letters: {4}Filler Phonemes: {5}",
                minLetters, maxLetters, Names(mainLetters), Names(mainPhonemes), Names(fillerLetters),
                Names(fillerPhonemes));
}

ExternalQuery SearchParameter::GetExternalQuery() const {
  using enum ExternalQuery;
  return (hasAudio ? HasAudio : None) | (hasImage ? HasImage : None);
}

}  // namespace Tandrel
