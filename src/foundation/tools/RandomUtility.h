#pragma once

#include <numeric>
#include <vector>

#include "engine/core/Error.h"
#include "engine/core/Random.h"
#include "foundation/Names.h"

namespace Zelmor::RandomUtility {

/// Returns `tailsValue` with a probability of 0.5 + `bias`, otherwise `headsValue`.
template <class T>
T CoinToss(T headsValue, T tailsValue, float bias = 0) {
  return Random::Value() > .5f - bias ? tailsValue : headsValue;
}

/// The numbers from `start` up to but without `end`, in random order.
inline std::vector<int> GenerateShuffledIndices(int start, int end) {
  if (end < start) throw OverflowError("The end lies before the start");
  std::vector<int> indices(end - start);
  std::iota(indices.begin(), indices.end(), start);
  Random::Shuffle(indices);
  return indices;
}

}  // namespace Zelmor::RandomUtility
