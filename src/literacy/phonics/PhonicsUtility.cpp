#include "literacy/phonics/PhonicsUtility.h"

#include "foundation/collections/ListExtensions.h"

namespace Zelmor::PhonicsUtility {

PhonemeSoundType GetPhonemeSoundType(PhonemeKey phonemeKey) {
  switch (phonemeKey) {
    using enum PhonemeKey;
    case NONE: return PhonemeSoundType::None;
    case CR:
    case DR:
    case SC:
    case ST:
    case TR: return PhonemeSoundType::DoubleConsonant;
    default: break;
  }
  if (!Contains(PhonemeKeyUtility::Keys(), phonemeKey)) throw NotSupportedError("Unhandled Phoneme Key!");
  const char letter = PhonemeKeyUtility::WrittenForm(phonemeKey)[0];
  return Contains(std::string_view("aeiou"), letter) ? PhonemeSoundType::Vowel : PhonemeSoundType::Consonant;
}

bool IsVowel(PhonemeKey phonemeKey) { return GetPhonemeSoundType(phonemeKey) == PhonemeSoundType::Vowel; }

bool IsSingleConsonant(PhonemeKey phonemeKey) {
  return GetPhonemeSoundType(phonemeKey) == PhonemeSoundType::Consonant;
}

PhonemeSequence GetSounds(const GPCText& word) {
  PhonemeSequence sounds;
  for (const GPC& gPC : word) {
    if (gPC.phoneme != PhonemeKey::NONE) sounds.push_back(gPC.phoneme);
  }
  return sounds;
}

bool IsCVC(const GPCText& word) {
  const PhonemeSequence sounds = GetSounds(word);
  return sounds.size() == 3 && !Contains(sounds, PhonemeKey::MISSING) && IsSingleConsonant(sounds[0]) &&
         IsVowel(sounds[1]) && IsSingleConsonant(sounds[2]);
}

}  // namespace Zelmor::PhonicsUtility
