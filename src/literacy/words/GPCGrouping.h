#pragma once

#include <map>

#include "literacy/words/GameWord.h"

namespace TandrelDatabase {

/// Counts the letters and sounds that occur in words, and draws wrong answers from them that are real but
/// clearly different from the right one.
class GPCGrouping {
 public:
  GPCGrouping() = default;
  /// Counts in the words itself when the file doesn't.
  GPCGrouping(const ContentNode& json, const std::vector<GameWord>& words);

  /// Up to so many that share no sound and no letter with a target or with each other.
  std::vector<GPC> GenerateDecoys(const GPCText& targets, int count) const;

 private:
  std::vector<GPC> WeightedSource() const;

  int _culling = 1;                     // what occurs less often is no decoy
  std::map<int, int> _weights{{4, 2}};  // by the number of letters; the others weigh 1
  std::map<GPC, int> _counts;
};

}  // namespace TandrelDatabase
