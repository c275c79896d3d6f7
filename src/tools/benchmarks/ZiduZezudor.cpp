#include <benchmark/benchmark.h>

#include "minigame/models/MinigameComplexity.h"
#include "minigames/cards-memory/grumpy-moles/ZiduZezudorGameLogic.h"
#include "tools/benchmarks/OpenGame.h"

namespace Tandrel::ZiduZezudor {

namespace {

/// A frame with a mole in each of twelve burrows, a strike twice a second, and fireworks.
void Frame(benchmark::State& state) {
  App app;
  const Ref<Minigame> game = OpenGame(app, "ZiduZezudor");
  const auto logic = game->GetBelow<ZiduZezudorGameLogic>();
  const auto burrows = game->GetBelow<ZiduZezudorBurrows>();
  const auto fireworks = game->GetBelow<FireworksController>();
  const auto club = game->GetBelow<Club>();
  logic->SetupGame(MinigameComplexity::Crazy);
  int frame = 0;
  for (auto _ : state) {
    while (const auto burrow = burrows->GetVacantBurrow()) logic->SpawnMole(*burrow);
    if (++frame % 30 == 0) club->CheckHits(logic->moles().front()->object().position());
    if (!fireworks->IsFireworksPlaying()) fireworks->PlayFireworks();
    app.Frame();
  }
}
BENCHMARK(Frame)->Name("game/ZiduZezudor");

}  // namespace

}  // namespace Tandrel::ZiduZezudor
