#include <benchmark/benchmark.h>

#include "minigames/cards-memory/pinball/PinballGameLogic.h"
#include "tools/benchmarks/OpenGame.h"

namespace Tandrel::Pinball {

namespace {

/// A frame with the three balls of the highest complexity under way.
void Frame(benchmark::State& state) {
  App app;
  OpenGame(app, "FunPinball");
  FindAny<MinigameComplexity>()->index(MinigameComplexity::Crazy);
  FindAny<PinballGameLogic>()->GameStartSetup();

  const Ref<PinballMinigameBalls> pearls = FindAny<PinballMinigameBalls>();
  double underWay = 0;
  for (auto _ : state) {
    if (!pearls->isBallLaunched()) pearls->SpawnBalls();
    app.Frame();
    underWay += double(pearls->balls().size());
  }
  state.counters["pearls"] = {underWay, benchmark::Counter::kAvgIterations};
}
BENCHMARK(Frame)->Name("game/Pinball")->Iterations(30 * 60);

}  // namespace

}  // namespace Tandrel::Pinball
