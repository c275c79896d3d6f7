#include <benchmark/benchmark.h>

#include "minigames/runners-builders/island-hop/VadodErorodudeGameLogic.h"
#include "tools/benchmarks/OpenGame.h"

namespace Tandrel::VadodErorodude {

/// A frame while the ship sails from each correct port to the next. The tenth minute is slower than the first
/// if objects pile up.
static void SailingFrame(benchmark::State& state) {
  App app;
  const Ref<Minigame> game = OpenGame(app, "VadodErorodude");
  const Ref<VadodErorodudeGameLogic> logic = FindAny<VadodErorodudeGameLogic>();
  const Ref<VadodErorodudeNavigationUI> navigation = FindAny<VadodErorodudeNavigationUI>();
  const auto play = [&] {
    if (game->flow->roundPrompt->isCurrent()) game->flow->roundPrompt->PopUntilRemoved();
    if (navigation->isShown() && !logic->ship->isMoving()) {
      logic->ship->waypoint->pointsQueue = {logic->correctIslandPortTransform()->position().xy()};
      navigation->sailButton->Click();
    }
    app.Frame();
  };
  for (int64_t left = (state.range(0) - 1) * 60 * 60; left > 0; --left) play();
  for (auto _ : state) play();
  state.counters["rounds"] = logic->archipelago()->index;
}
BENCHMARK(SailingFrame)->Name("game/VadodErorodude")->ArgName("minute")->Arg(1)->Arg(10)->Iterations(60 * 60);

}  // namespace Tandrel::VadodErorodude
