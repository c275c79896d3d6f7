#pragma once

#include "engine/data/OrderedMap.h"
#include "literacy/words/GameWord.h"
#include "literacy/words/KnownSpellings.h"

namespace TandrelDatabase {

/// Counts the GPCs that occur in the game words, and draws decoys from them: real GPCs that clearly differ
/// from the target.
class GPCGrouping {
 public:
  GPCGrouping() = default;
  /// Reads the groups from `json`, or counts them in `words` when it has none.
  GPCGrouping(const ContentNode& json, const std::vector<GameWord>& words);

  /// Up to `count` GPCs among the `known` ones that share no phoneme and no letter with a target or with each
  /// other. Where vowels are among the targets, so is one among the decoys, or they would give themselves
  /// away; likewise with consonants.
  std::vector<GPC> GenerateDecoys(const GPCText& targets, int count, const KnownSpellings& known = {}) const;
  void Describe(ContentRecord& record);

 private:
  void ReadOldFormat(const ContentNode& json);
  void Count(const std::vector<GameWord>& words);
  std::vector<GPC> WeightedSource() const;

  int _culling = 1;  // a GPC that occurs less often than this is never a decoy
  // Both are keyed by the grapheme's length; a length without a weight weighs 1.
  OrderedMap<int, int> _weights{{4, 2}};
  OrderedMap<int, OrderedMap<GPC, int>> _groups;
};

}  // namespace TandrelDatabase
