#include <benchmark/benchmark.h>

#include "engine/core/App.h"
#include "minigame/Minigame.h"
#include "minigames/cards-memory/pinball/PinballGameLogic.h"

namespace Tandrel::Pinball {

namespace {

/// A frame with the three pearls of the highest level under way.
void Frame(benchmark::State& state) {
  App app;
  app.scenes.Load("FunPinball");
  app.Frame();
  const Ref<Minigame> game = FindAny<Minigame>();
  game->info->hasComplexity = false;
  game->timer->SetActive(false);
  FindAny<MinigameAutoQuickHelpProcess>()->SetActive(false);
  game->flow->titleScreen->onVisit += {game->flow->titleScreen, &Node::Next};
  game->flow->entry->onVisit += [] { FindAny<MinigameComplexity>()->index(MinigameComplexity::Crazy); };

  const Ref<PinballMinigameBalls> pearls = FindAny<PinballMinigameBalls>();
  double underWay = 0;
  for (int frame = 0; frame < 60; ++frame) app.Frame();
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
