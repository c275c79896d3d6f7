#pragma once

#include <compare>

#include "literacy/phonics/PhonemeKey.h"

namespace Zelmor {

/// Letters and the one sound that they stand for, written "sh-sh"; letters without a sound stand alone, "e".
struct GraphemePhonemeCorrespondence {
  std::string grapheme;
  PhonemeKey phoneme = PhonemeKey::NONE;

  /// Between the words of a text.
  static const GraphemePhonemeCorrespondence space;
  /// Between the parts of a hyphenated word; lines don't break at it.
  static const GraphemePhonemeCorrespondence hyphen;

  int graphemeLength() const;
  std::string gPCString() const;
  std::string ToString() const { return gPCString(); }
  /// Never fails: what follows the last hyphen belongs to the letters unless it names a sound.
  static GraphemePhonemeCorrespondence Parse(std::string_view gPCString);

  bool operator==(const GraphemePhonemeCorrespondence&) const = default;
  /// By the letters, small or capital, then by the sound.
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
