#pragma once

#include <set>

#include "literacy/phonics/GPCText.h"
#include "literacy/phonics/LetterKey.h"

namespace TandrelDatabase {

struct GameWord;

/// The pieces of words that a learner can read, which wrong answers keep to. While none is named, all count
/// as known.
class KnownSpellings {
 public:
  /// Each of the word's pieces, in words that are no harder.
  void Add(const GameWord& word);
  /// With its commonest sound, which it is taught with.
  void Add(LetterKey letter);

  bool CanRead(const GPC& piece) const { return _pieces.empty() || _pieces.contains(piece); }
  bool CanRead(const GameWord& word) const;

 private:
  std::set<GPC> _pieces;
  int _difficultyLevel = 0;
};

}  // namespace TandrelDatabase
