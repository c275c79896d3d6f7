#pragma once

#include <compare>

#include "literacy/phonics/PhonemeKey.h"

namespace Zelmor {

/// A grapheme and the one phoneme that it spells, written "sh-sh". A silent grapheme is written alone: "e".
struct GraphemePhonemeCorrespondence {
  std::string grapheme;
  PhonemeKey phoneme = PhonemeKey::NONE;

  /// The GPC between the words of a text.
  static const GraphemePhonemeCorrespondence space;
  /// The GPC between the parts of a hyphenated word; lines don't break at it.
  static const GraphemePhonemeCorrespondence hyphen;

  int graphemeLength() const;
  std::string gPCString() const;
  std::string ToString() const { return gPCString(); }
  /// Never fails: what follows the last hyphen belongs to the grapheme unless it names a phoneme.
  static GraphemePhonemeCorrespondence Parse(std::string_view gPCString);

  bool operator==(const GraphemePhonemeCorrespondence&) const = default;
  /// Orders by grapheme, ignoring case, then by phoneme.
  std::weak_ordering operator<=>(const GraphemePhonemeCorrespondence& other) const;
};

using GPC = GraphemePhonemeCorrespondence;

}  // namespace Zelmor

template <>
struct std::hash<Zelmor::GPC> {
  size_t operator()(const Zelmor::GPC& gpc) const {
    return std::hash<std::string>()(gpc.grapheme) * 64 + size_t(gpc.phoneme);
  }
};
