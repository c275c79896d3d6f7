#pragma once

#include <vector>

namespace Tandrel::FingerDance {

/// The order in which the lanterns light up, as their indices. Every lantern has a turn before any comes
/// again, and none comes twice in a row.
class Sequence {
 public:
  static constexpr int minimumCount = 2;

  /// Starts a new sequence of `minimumCount` entries. There must be at least two lanterns.
  void Setup(int elementCount);
  void AddEntry();
  /// Drops the last entry, unless only `minimumCount` are left.
  void SubtractEntry();

  int count() const { return int(_entries.size()); }
  int operator[](int position) const;

 private:
  int _elementCount = 0;
  std::vector<int> _entries;
  std::vector<int> _source;  // the lanterns that haven't had their turn yet
};

}  // namespace Tandrel::FingerDance
