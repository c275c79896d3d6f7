#include <benchmark/benchmark.h>

#include "minigames/search-shooters/picker/PickerGameLogic.h"
#include "tools/benchmarks/OpenGame.h"

namespace Tandrel {

namespace {

/// A frame of a game in which the right word is picked as soon as it can be.
void PickerFrame(benchmark::State& state) {
  App app;
  const auto logic = OpenGame(app, "WordPicker")->GetBelow<Picker::PickerGameLogic>();
  for (auto _ : state) {
    if (const auto right = logic->rightDisplay(); right && right->juice().isShown()) right->Click();
    app.Frame();
  }
}
BENCHMARK(PickerFrame)->Name("game/Picker")->Iterations(60 * 60);

}  // namespace

}  // namespace Tandrel
