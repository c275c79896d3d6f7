#include <benchmark/benchmark.h>

#include "minigame/ui/actors/FireworksController.h"
#include "tools/benchmarks/OpenGame.h"

namespace Tandrel::FingerDance {

namespace {

/// A frame with the sky full of fireworks.
void Frame(benchmark::State& state) {
  App app;
  OpenGame(app, "LetterFingerDance");
  const Ref<FireworksController> fireworks = FindAny<FireworksController>();
  for (auto _ : state) {
    if (!fireworks->IsFireworksPlaying()) fireworks->PlayFireworks(10);
    app.Frame();
  }
}
BENCHMARK(Frame)->Name("game/FingerDance");

}  // namespace

}  // namespace Tandrel::FingerDance
