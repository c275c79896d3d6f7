#include "literacy/phonics/Neighbours.h"

#include <algorithm>

#include "literacy/phonics/PhonicsUtility.h"

namespace Zelmor {

bool AreNeighbours(const GPCText& a, const GPCText& b) {
  PhonemeSequence longer = PhonicsUtility::GetSounds(a), shorter = PhonicsUtility::GetSounds(b);
  if (longer.size() < shorter.size()) std::swap(longer, shorter);
  const auto [inLonger, inShorter] = std::ranges::mismatch(longer, shorter);
  if (inLonger == longer.end()) return false;
  const bool isReplaced = longer.size() == shorter.size();
  return std::equal(inLonger + 1, longer.end(), isReplaced ? inShorter + 1 : inShorter, shorter.end());
}

}  // namespace Zelmor
