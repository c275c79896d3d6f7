#pragma once

#include "literacy/phonics/GPCText.h"

namespace Zelmor {

/// DoubleConsonant is two sounds taken together, as in tree; sh and th are one.
enum class PhonemeSoundType { None, Vowel, Consonant, DoubleConsonant };

namespace PhonicsUtility {

/// Throws a NotSupportedError for MISSING and for numbers that name no phoneme.
PhonemeSoundType GetPhonemeSoundType(PhonemeKey phonemeKey);
bool IsVowel(PhonemeKey phonemeKey);
bool IsSingleConsonant(PhonemeKey phonemeKey);
/// The word's sounds in order; silent letters have none.
PhonemeSequence GetSounds(const GPCText& word);
/// Whether the word is a consonant, a vowel and a consonant to the ear, like ship.
bool IsCVC(const GPCText& word);

}  // namespace PhonicsUtility

/// Matches words by their first phoneme, however it is spelt.
struct FirstPhonemeComparer {
  static bool Compare(PhonemeKey phoneme, const GPCText& word) { return word[0].phoneme == phoneme; }
  static bool Compare(const GPCText& a, const GPCText& b) { return Compare(a[0].phoneme, b); }
};

}  // namespace Zelmor
