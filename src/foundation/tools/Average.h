#pragma once

#include <map>
#include <string>
#include <vector>

#include "foundation/Names.h"

namespace Zelmor {

/// The mean, median, mode and range of a growing collection of numbers.
class Average {
 public:
  Average() = default;
  explicit Average(const std::vector<float>& values) { Add(values); }

  void Add(float value);
  void Add(const std::vector<float>& values);

  // All are 0 or empty until a number has been added.
  float mean() const;
  float median() const;
  std::vector<float> mode() const;  ///< The most frequent numbers, ascending.
  float range() const;

  std::string ToString() const;

 private:
  float AtRank(int rank) const;

  std::map<float, int> _dataSet;  // how often each number was added
  int _count = 0;
};

}  // namespace Zelmor
