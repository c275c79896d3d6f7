#include "literacy/phonics/GraphemePhonemeCorrespondence.h"

#include "engine/data/Text.h"

namespace Zelmor {

const GPC GPC::space{" ", PhonemeKey::NONE};
const GPC GPC::hyphen{"\u2011", PhonemeKey::NONE};

std::weak_ordering GPC::operator<=>(const GPC& other) const {
  const std::weak_ordering byLetters = ToLower(grapheme) <=> ToLower(other.grapheme);
  return byLetters == 0 ? phoneme <=> other.phoneme : byLetters;
}

int GPC::graphemeLength() const { return int(CodePoints(grapheme).size()); }

std::string GPC::gPCString() const {
  if (phoneme == PhonemeKey::NONE) return grapheme;
  return grapheme + "-" + PhonemeKeyUtility::WrittenForm(phoneme);
}

GPC GPC::Parse(std::string_view gPCString) {
  // A trailing "--" marks a grapheme without a phoneme.
  if (gPCString.size() > 2 && gPCString.ends_with("--")) {
    return {std::string(gPCString.substr(0, gPCString.size() - 2))};
  }
  const size_t hyphen = gPCString.rfind('-');
  if (hyphen != gPCString.npos) {
    if (const auto phoneme = PhonemeKeyUtility::Find(gPCString.substr(hyphen + 1))) {
      return {std::string(gPCString.substr(0, hyphen)), *phoneme};
    }
  }
  return {std::string(gPCString)};
}

}  // namespace Zelmor
