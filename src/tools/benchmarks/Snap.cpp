#include <benchmark/benchmark.h>

#include "engine/ui/Button.h"
#include "minigames/cards-memory/snap/SnapCard.h"
#include "minigames/cards-memory/snap/SnapGameLogic.h"
#include "tools/benchmarks/OpenGame.h"

namespace Tandrel::Snap {

namespace {

/// A frame after a minute of play with a correct press in every frame, when many cards have been won.
void Frame(benchmark::State& state) {
  App app;
  OpenGame(app, "WordSnap");
  const Ref<SnapGameLogic> rules = FindAny<SnapGameLogic>();
  const auto play = [&] {
    (rules->IsSnap() ? rules->snapUI->snapButtons().front() : rules->snapUI->drawButton())->Click();
    app.Frame();
  };
  for (int frame = 0; frame < 60 * 60; ++frame) play();
  for (auto _ : state) play();
  state.counters["cards"] = double(FindAll<SnapCard>().size());
}
BENCHMARK(Frame)->Name("game/Snap")->Iterations(30 * 60);

}  // namespace

}  // namespace Tandrel::Snap
