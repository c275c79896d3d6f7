#pragma once

#include <set>

#include "literacy/phonics/GPCText.h"
#include "literacy/phonics/LetterKey.h"

namespace TandrelDatabase {

/// The pieces of words that a learner can read, which wrong answers keep to. While none is named, all count
/// as known.
class KnownSpellings {
 public:
  /// Each of the word's pieces.
  void Add(const GPCText& word) { _pieces.insert(word.begin(), word.end()); }
  /// With its commonest sound, which it is taught with.
  void Add(LetterKey letter);

  bool CanRead(const GPC& piece) const { return _pieces.empty() || _pieces.contains(piece); }
  bool CanRead(const GPCText& word) const;

 private:
  std::set<GPC> _pieces;
};

}  // namespace TandrelDatabase
