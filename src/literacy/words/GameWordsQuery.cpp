/*
 * Holds the parts of a word query that need code: collecting the letters and sounds of a text into
 * sets, and limiting a word's length. The same two collecting functions serve the words and the
 * choice of decoys, so both compare like with like.
 */
#include "literacy/words/GameWordsQuery.h"

#include <algorithm>

#include "engine/core/Error.h"
#include "engine/data/Format.h"

namespace TandrelDatabase {

LetterKeyFlags LettersOf(const GPCText& text) {
  LetterKeyFlags letters;
  for (const GPC& gPC : text) {
    // Punctuation has the key NONE, which Add ignores.
    for (const char character : gPC.grapheme) letters.Add(LetterKeyUtility::GetLetterKeyForChar(character));
  }
  return letters;
}

PhonemeKeyFlags SoundsOf(const GPCText& text) {
  PhonemeKeyFlags sounds;
  for (const GPC& gPC : text) sounds.Add(gPC.phoneme);
  return sounds;
}

// Everything is main and nothing filler, so a word needs at least one phoneme and one letter to
// fit.
const CompositionalQuery CompositionalQuery::all{PhonemeKeyUtility::Keys(), LetterKeyUtility::Keys()};

std::string CompositionalQuery::ToString() const {
  return Format("Phonemes: {0}; Letters: {1}", mainPhonemes | fillerPhonemes, mainLetters | fillerLetters);
}

LengthLimitParameter::LengthLimitParameter(LengthLimit lengthLimit, int min, int max, int validMax)
    : _lengthLimit(lengthLimit), _min(std::max(min, 1)), _max(std::min(max, validMax)) {
  if (max < min) throw ArgumentError("`min` cannot be greater than `max`.");
}

LengthLimitParameter LengthLimitParameter::LimitByLetterCount(int min, int max) {
  return {LengthLimit::LimitByLetterLength, min, max, 30};
}

LengthLimitParameter LengthLimitParameter::LimitByPhonemeCount(int min, int max) {
  return {LengthLimit::LimitByPhonemeLength, min, max, 10};
}

std::string LengthLimitParameter::ToString() const {
  return Format("{0} : {1}, {2}", _lengthLimit, _min, _max);
}

bool LengthLimitParameter::Allows(int letterCount, int phonemeCount) const {
  // This must come first, as an unlimited range has both ends at 0 and would refuse every word.
  if (_lengthLimit == LengthLimit::Unlimited) return true;
  const int count = _lengthLimit == LengthLimit::LimitByLetterLength ? letterCount : phonemeCount;
  return count >= _min && count <= _max;
}

}  // namespace TandrelDatabase
