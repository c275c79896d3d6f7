#include "literacy/phonics/PhonicsUtility.h"

namespace Zelmor::PhonicsUtility {

PhonemeSoundType GetPhonemeSoundType(PhonemeKey phonemeKey) {
  switch (phonemeKey) {
    using enum PhonemeKey;
    case MISSING:
    case NONE: return PhonemeSoundType::None;
    case CR:
    case DR:
    case SC:
    case ST:
    case TR: return PhonemeSoundType::DoubleConsonant;
    default: break;
  }
  const bool isVowel =
      std::string_view("aeiou").find(PhonemeKeyUtility::WrittenForm(phonemeKey)[0]) != std::string_view::npos;
  return isVowel ? PhonemeSoundType::Vowel : PhonemeSoundType::Consonant;
}

std::vector<PhonemeKey> GetSounds(const GPCText& word) {
  std::vector<PhonemeKey> sounds;
  for (const GPC& gPC : word) {
    if (gPC.phoneme != PhonemeKey::NONE) sounds.push_back(gPC.phoneme);
  }
  return sounds;
}

bool IsCVC(const GPCText& word) {
  const std::vector<PhonemeKey> sounds = GetSounds(word);
  return sounds.size() == 3 && GetPhonemeSoundType(sounds[0]) == PhonemeSoundType::Consonant &&
         GetPhonemeSoundType(sounds[1]) == PhonemeSoundType::Vowel &&
         GetPhonemeSoundType(sounds[2]) == PhonemeSoundType::Consonant;
}

}  // namespace Zelmor::PhonicsUtility
