#include <benchmark/benchmark.h>

#include "engine/core/Time.h"
#include "minigame/models/MinigameComplexity.h"
#include "minigames/runners-builders/rabbitrun/RabbitRunPlayer.h"
#include "tools/benchmarks/OpenGame.h"

namespace Tandrel::RabbitRun {

namespace {

constexpr int framesPerMinute = 3600;

/// The frames of one minute of a run, for two rabbits that keep jumping at the hardest level.
void Frame(benchmark::State& state, int minute) {
  App app;
  OpenGame(app, "RabbitRunTwoPlayer")->GetBelow<MinigameComplexity>()->index(MinigameComplexity::Crazy);
  const std::vector<Ref<RabbitRunPlayer>> rabbits = FindAll<RabbitRunPlayer>();
  const auto play = [&] {
    for (const Ref<RabbitRunPlayer>& rabbit : rabbits) {
      if (Time::frame() % 90 == 0) rabbit->ChargeJump();
      if (Time::frame() % 90 == 20) rabbit->StartJump();
    }
    app.Frame();
  };
  for (int frame = 0; frame < (minute - 1) * framesPerMinute; ++frame) play();
  for (auto _ : state) play();
}
BENCHMARK_CAPTURE(Frame, first, 1)->Name("game/RabbitRun")->Iterations(framesPerMinute);
BENCHMARK_CAPTURE(Frame, tenth, 10)->Name("game/RabbitRun/tenth minute")->Iterations(framesPerMinute);

}  // namespace

}  // namespace Tandrel::RabbitRun
