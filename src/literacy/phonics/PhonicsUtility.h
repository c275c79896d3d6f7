#pragma once

#include "literacy/phonics/GPCText.h"

namespace Zelmor {

/// DoubleConsonant is two sounds taken together, as in tree; sh and th are one.
enum class PhonemeSoundType { None, Vowel, Consonant, DoubleConsonant };

namespace PhonicsUtility {

/// What isn't known to be a sound has no type.
PhonemeSoundType GetPhonemeSoundType(PhonemeKey phonemeKey);
/// The word's sounds in order; silent letters have none.
std::vector<PhonemeKey> GetSounds(const GPCText& word);
/// Whether the word is a consonant, a vowel and a consonant to the ear, like ship.
bool IsCVC(const GPCText& word);

}  // namespace PhonicsUtility
}  // namespace Zelmor
