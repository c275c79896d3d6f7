#include <benchmark/benchmark.h>

#include "minigames/search-shooters/assessment/alphabet/AlphabetAwarenessLogic.h"
#include "tools/benchmarks/OpenGame.h"

namespace Tandrel::ReadingAssessor {

namespace {

/// A frame of the letters' section, with a stamp picked as soon as each sheet is there.
void Frame(benchmark::State& state) {
  App app;
  OpenGame(app, "AlphabetAwareness");
  const Ref<AlphabetAwarenessLogic> rules = FindAny<AlphabetAwarenessLogic>();
  rules->requiredScore = 1000;
  for (auto _ : state) {
    if (const auto stamp = rules->rightButton()) stamp->Click();
    app.Frame();
  }
}
BENCHMARK(Frame)->Name("game/ProgressChecker")->Iterations(30 * 60);

}  // namespace

}  // namespace Tandrel::ReadingAssessor
