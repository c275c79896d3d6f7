#include <benchmark/benchmark.h>

#include "minigames/runners-builders/lumaglyph-builder/LumaglyphBuilderGameLogic.h"
#include "minigames/runners-builders/word-builder/WordBuilderGameLogic.h"
#include "tools/benchmarks/OpenGame.h"

namespace Tandrel {

namespace {

/// A frame with a long word and as many cards or pieces as the game ever has. The word is set up anew every
/// three seconds, so that the tenth minute is slower than the first if objects pile up.
template <class Logic>
void BuilderFrame(benchmark::State& state, const char* scene) {
  App app;
  OpenGame(app, scene);
  for (int frame = 0; frame < 120; ++frame) app.Frame();
  MinigameVariables::gamingAdaptiveness->value(1);
  const Ref<Logic> logic = FindAny<Logic>();
  const RoundElements round{
      .targets = {{MakeGameElement({.gPCText = GPCText::Parse("s-s/t-t/r-r/i-i1/ng-ng")})}}};
  auto play = [&, frame = 0]() mutable {
    if (frame++ % 180 == 0) logic->SetupRound(round);
    app.Frame();
  };
  for (int64_t left = (state.range(0) - 1) * 60 * 60; left > 0; --left) play();
  for (auto _ : state) play();
}

void WordBuilderFrame(benchmark::State& state) {
  BuilderFrame<WordBuilder::WordBuilderGameLogic>(state, "WordBuilder");
}
BENCHMARK(WordBuilderFrame)
    ->Name("game/WordBuilder")
    ->ArgName("minute")
    ->Arg(1)
    ->Arg(10)
    ->Iterations(60 * 60);

void LumaglyphBuilderFrame(benchmark::State& state) {
  BuilderFrame<LumaglyphBuilder::LumaglyphBuilderGameLogic>(state, "LumaglyphBuilder");
}
BENCHMARK(LumaglyphBuilderFrame)
    ->Name("game/LumaglyphBuilder")
    ->ArgName("minute")
    ->Arg(1)
    ->Arg(10)
    ->Iterations(60 * 60);

}  // namespace

}  // namespace Tandrel
