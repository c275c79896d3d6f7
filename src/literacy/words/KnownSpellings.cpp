#include "literacy/words/KnownSpellings.h"

#include <algorithm>

#include "literacy/phonics/LetterLoadableSet.h"
#include "literacy/words/GameWord.h"

namespace TandrelDatabase {

void KnownSpellings::Add(const GameWord& word) {
  _pieces.insert(word.pronunciation.begin(), word.pronunciation.end());
  _difficultyLevel = std::max(_difficultyLevel, word.difficultyLevel);
}

void KnownSpellings::Add(LetterKey letter) {
  const auto sounds = alphabet->pronunciations.find(letter);
  if (sounds == alphabet->pronunciations.end()) return;
  _pieces.insert({std::string(1, LetterKeyUtility::GetCharForLetterKey(letter)), sounds->second.at(0)});
}

bool KnownSpellings::CanRead(const GameWord& word) const {
  if (!_pieces.empty() && word.difficultyLevel > _difficultyLevel) return false;
  return std::ranges::all_of(word.pronunciation, [this](const GPC& piece) { return CanRead(piece); });
}

}  // namespace TandrelDatabase
