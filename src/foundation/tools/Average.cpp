#include "foundation/tools/Average.h"

#include <algorithm>

#include "engine/data/Format.h"

namespace Zelmor {

void Average::Add(float value) {
  ++_dataSet[value];
  ++_count;
}

void Average::Add(const std::vector<float>& values) {
  for (const float value : values) Add(value);
}

float Average::mean() const {
  float sum = 0;
  for (const auto& [value, times] : _dataSet) sum += value * times;
  return _count ? sum / _count : 0;
}

float Average::median() const { return (AtRank((_count - 1) / 2) + AtRank(_count / 2)) / 2; }

float Average::AtRank(int rank) const {
  for (const auto& [value, times] : _dataSet) {
    if (rank < times) return value;
    rank -= times;
  }
  return 0;
}

std::vector<float> Average::mode() const {
  int most = 0;
  for (const auto& [value, times] : _dataSet) most = std::max(most, times);
  std::vector<float> mode;
  for (const auto& [value, times] : _dataSet) {
    if (times == most) mode.push_back(value);
  }
  return mode;
}

float Average::range() const {
  return _dataSet.empty() ? 0 : _dataSet.rbegin()->first - _dataSet.begin()->first;
}

std::string Average::ToString() const {
  std::vector<std::string> modes;
  for (const float value : mode()) modes.push_back(ToText(value));
  return Format("Averages: Mean = {0}, Median = {1}, Mode = {2}, Range = {3}", mean(), median(),
                Join(modes, ","), range());
}

}  // namespace Zelmor
