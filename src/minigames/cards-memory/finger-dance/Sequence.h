#pragma once

#include <vector>

namespace Tandrel::FingerDance {

/// The order in which the lanterns light up. All have a turn before any comes again, and none comes twice
/// running.
class Sequence {
 public:
  static constexpr int minimumCount = 2;

  /// Begins a new and shortest one, for two lanterns or more.
  void Setup(int elementCount);
  void AddEntry();
  /// Not below the shortest.
  void SubtractEntry();

  int count() const { return int(_entries.size()); }
  int operator[](int position) const;

 private:
  int _elementCount = 0;
  std::vector<int> _entries;
  std::vector<int> _source;  // whose turn is still to come
};

}  // namespace Tandrel::FingerDance
