#include <benchmark/benchmark.h>

#include "minigame/ui/actors/FireworksController.h"
#include "minigames/cards-memory/egg-bounce/RiziEgg.h"
#include "minigames/cards-memory/egg-bounce/RiziGameLogic.h"
#include "minigames/cards-memory/egg-bounce/RiziLevel.h"
#include "tools/benchmarks/OpenGame.h"

namespace Tandrel::Rizi {

namespace {

/// A frame of the hardest level with all eggs flying, kept in by the tutorial's net, under fireworks.
void Frame(benchmark::State& state) {
  App app;
  OpenGame(app, "Rizi");
  for (int frame = 0; frame < 10; ++frame) app.Frame();  // into the first round

  const Ref<RiziMinigameData> data = FindAny<RiziMinigameData>();
  data->level->SetupLevel(MinigameComplexity::Crazy, true);
  FindAny<RiziGameLogic>()->SetupRound();
  for (const Ref<RiziEgg>& egg : data->eggs) egg->StartMovement();
  for (auto _ : state) {
    if (!data->fireworksController->IsFireworksPlaying()) data->fireworksController->PlayFireworks();
    app.Frame();
  }
}
BENCHMARK(Frame)->Name("game/Rizi");

}  // namespace

}  // namespace Tandrel::Rizi
