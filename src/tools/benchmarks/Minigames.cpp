#include <benchmark/benchmark.h>

#include "engine/core/App.h"
#include "minigame/Minigame.h"
#include "minigame/ui/actors/FireworksController.h"
#include "tools/benchmarks/OpenGame.h"

namespace Tandrel {

namespace {

/// What every game's scene begins with, from the call to the end of its first frame.
void Start(benchmark::State& state) {
  App app;
  for (auto _ : state) {
    const Ref<Scene> scene = app.scenes.Create("Game");
    scene->Add<Minigame>("Game");
    app.Frame();

    state.PauseTiming();
    app.scenes.Unload(scene);
    app.Frame();
    state.ResumeTiming();
  }
}
BENCHMARK(Start)->Name("minigame/start");

/// A frame with the sky full of fireworks.
void FingerDance(benchmark::State& state) {
  App app;
  OpenGame(app, "LetterFingerDance");
  const Ref<FireworksController> fireworks = FindAny<FireworksController>();
  for (auto _ : state) {
    if (!fireworks->IsFireworksPlaying()) fireworks->PlayFireworks(10);
    app.Frame();
  }
}
BENCHMARK(FingerDance)->Name("game/FingerDance");

}  // namespace

}  // namespace Tandrel
