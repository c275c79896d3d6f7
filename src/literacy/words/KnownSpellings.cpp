#include "literacy/words/KnownSpellings.h"

#include <algorithm>

#include "literacy/phonics/LetterLoadableSet.h"

namespace TandrelDatabase {

void KnownSpellings::Add(LetterKey letter) {
  const auto sounds = alphabet->pronunciations.find(letter);
  if (sounds == alphabet->pronunciations.end()) return;
  _pieces.insert({std::string(1, LetterKeyUtility::GetCharForLetterKey(letter)), sounds->second.at(0)});
}

bool KnownSpellings::CanRead(const GPCText& word) const {
  return std::ranges::all_of(word, [this](const GPC& piece) { return CanRead(piece); });
}

}  // namespace TandrelDatabase
