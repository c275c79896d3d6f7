#include "engine/core/Random.h"

#include "engine/core/App.h"

namespace Engine {

struct RandomSource {
  std::mt19937_64 engine{std::random_device()()};
};

std::mt19937_64& Random::source() { return RunState<RandomSource>().engine; }

void Random::Seed(uint64_t seed) { source().seed(seed); }

int Random::Range(int from, int end) {
  if (end <= from) return from;
  return int(from + int64_t(source()() % uint64_t(int64_t(end) - from)));
}

float Random::Range(float from, float to) {
  return from + (to - from) * (float(source()() >> 40) / float((1 << 24) - 1));
}

}  // namespace Engine
