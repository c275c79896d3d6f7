#include "literacy/phonics/LetterKey.h"

namespace Zelmor::LetterKeyUtility {

const std::vector<LetterKey>& Keys() {
  static const std::vector<LetterKey> keys = [] {
    std::vector<LetterKey> all = EnumNames<LetterKey>::All();
    all.erase(all.begin());
    return all;
  }();
  return keys;
}

LetterKey GetLetterKeyForChar(char32_t character) {
  if (character >= 'a' && character <= 'z') return LetterKey(character - 'a' + 1);
  if (character >= 'A' && character <= 'Z') return LetterKey(character - 'A' + 1);
  return LetterKey::NONE;
}

char GetCharForLetterKey(LetterKey letterKey, bool shouldGetUpperCase) {
  return char((shouldGetUpperCase ? 'A' : 'a') - 1 + int(letterKey));
}

}  // namespace Zelmor::LetterKeyUtility
