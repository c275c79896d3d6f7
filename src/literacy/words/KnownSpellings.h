#pragma once

#include <set>

#include "literacy/phonics/GPCText.h"
#include "literacy/phonics/LetterKey.h"

namespace TandrelDatabase {

struct GameWord;

/// The GPCs that a learner can read, to which decoys are restricted. While none has been added, all count as
/// known.
class KnownSpellings {
 public:
  /// Adds the word's GPCs, and allows words up to its `difficultyLevel`.
  void Add(const GameWord& word);
  /// Adds the letter with its commonest phoneme, which is the one that lessons teach.
  void Add(LetterKey letter);

  bool CanRead(const GPC& piece) const { return _pieces.empty() || _pieces.contains(piece); }
  bool CanRead(const GameWord& word) const;

 private:
  std::set<GPC> _pieces;
  int _difficultyLevel = 0;
};

}  // namespace TandrelDatabase
