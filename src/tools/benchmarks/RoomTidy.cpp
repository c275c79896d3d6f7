#include <benchmark/benchmark.h>

#include "minigames/search-shooters/roomtidy/RoomTidyGameLogic.h"
#include "tools/benchmarks/OpenGame.h"

namespace Tandrel {

namespace {

/// A frame with eight things, which fly in anew every second.
void RoomTidyFrame(benchmark::State& state) {
  App app;
  const auto logic = OpenGame(app, "RoomTidy")->GetBelow<RoomTidy::RoomTidyGameLogic>();
  for (int frame = 0; frame < 120; ++frame) app.Frame();
  const RoundElements room{{PhonemeKey::S},
                           std::vector<Target>(8, {logic->matchables().at(0)->gameElement()})};
  int frame = 0;
  for (auto _ : state) {
    if (frame++ % 60 == 0) {
      logic->SetupRound(room);
      logic->StartScatterMatchablesRoutine();
      logic->SetMatchableInteractable(true);
    }
    app.Frame();
  }
}
BENCHMARK(RoomTidyFrame)->Name("game/RoomTidy")->Iterations(60 * 60);

}  // namespace

}  // namespace Tandrel
