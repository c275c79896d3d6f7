#include <benchmark/benchmark.h>

#include "engine/drawing/Units.h"
#include "minigames/cards-memory/fishing/DiskFishingMechanic.h"
#include "minigames/cards-memory/fishing/FishingGameLogic.h"
#include "tools/benchmarks/OpenGame.h"

namespace Tandrel::Fishing {

namespace {

/// A frame with the sea full of fish, and the looking glass over one of them.
void Frame(benchmark::State& state) {
  App app;
  OpenGame(app, "LetterFishing");
  for (int frame = 0; frame < 60; ++frame) app.Frame();
  const Ref<FishingGameLogic> logic = FindAny<FishingGameLogic>();
  logic->SetupRound({.targets = {{MakeGameElement({.gPCText = GPCText::Parse("s-s/t-t/a-a1/m-m/p-p")})}}});

  const Ref<DiskFishingMechanic> mechanic = FindAny<DiskFishingMechanic>();
  const Vec2 grip = DiskFishingMechanic::GripOf(InputOrientation::Right) / canvasUnitsPerFieldUnit;
  for (auto _ : state) {
    mechanic->ShowGlass(InputOrientation::Right, logic->fishes()[0]->object().position() + grip);
    app.Frame();
  }
  state.counters["fish"] = double(logic->fishes().size());
}
BENCHMARK(Frame)->Name("game/Fishing")->Iterations(30 * 60);

}  // namespace

}  // namespace Tandrel::Fishing
