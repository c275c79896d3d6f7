#pragma once

#include <cstdint>
#include <random>
#include <utility>

namespace Engine {

/// The run's one source of random numbers; seed it to play the same run again.
struct Random {
  static void Seed(uint64_t seed);
  /// From `from` up to but without `end`; `from` itself when there is nothing between.
  static int Range(int from, int end);
  /// From `from` to `to`, both included.
  static float Range(float from, float to);
  /// From 0 to 1.
  static float Value() { return Range(0.f, 1.f); }
  static std::mt19937_64& source();

  template <class List>
  static void Shuffle(List& list) {
    for (int left = int(list.size()); left > 1; --left) std::swap(list[left - 1], list[Range(0, left)]);
  }
};

}  // namespace Engine
