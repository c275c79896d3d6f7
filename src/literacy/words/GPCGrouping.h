#pragma once

#include "engine/data/OrderedMap.h"
#include "literacy/words/GameWord.h"
#include "literacy/words/KnownSpellings.h"

namespace TandrelDatabase {

/// Counts the letters and sounds that occur in words, and draws wrong answers from them that are real but
/// clearly different from the right one.
class GPCGrouping {
 public:
  GPCGrouping() = default;
  /// Counts in the words itself when the file doesn't.
  GPCGrouping(const ContentNode& json, const std::vector<GameWord>& words);

  /// Up to so many known ones that share no sound and no letter with a target or with each other.
  std::vector<GPC> GenerateDecoys(const GPCText& targets, int count, const KnownSpellings& known = {}) const;
  void Describe(ContentRecord& record);

 private:
  void ReadOldFormat(const ContentNode& json);
  void Count(const std::vector<GameWord>& words);
  std::vector<GPC> WeightedSource() const;

  int _culling = 1;  // what occurs less often is no decoy
  // Both by the number of letters; lengths without a weight weigh 1.
  OrderedMap<int, int> _weights{{4, 2}};
  OrderedMap<int, OrderedMap<GPC, int>> _groups;
};

}  // namespace TandrelDatabase
