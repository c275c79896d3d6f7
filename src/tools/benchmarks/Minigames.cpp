#include <benchmark/benchmark.h>

#include "engine/core/App.h"
#include "minigame/Minigame.h"

namespace Tandrel {

namespace {

/// Adding the Minigame that every game's scene begins with, up to the end of its first frame.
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

}  // namespace

}  // namespace Tandrel
