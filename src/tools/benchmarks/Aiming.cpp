#include <benchmark/benchmark.h>

#include "engine/drawing/View.h"
#include "engine/input/Pointers.h"
#include "engine/test/Finger.h"
#include "minigame/models/MinigameAdaptiveness.h"
#include "minigame/ui/input/MinigameInputUI.h"
#include "tools/benchmarks/OpenGame.h"

namespace Tandrel::Aiming {

namespace {

/// A frame at the highest skill, with a finger that aims at the moving words.
void AimedFrame(benchmark::State& state, const char* scene) {
  App app;
  const Ref<Minigame> game = OpenGame(app, scene);
  game->GetBelow<MinigameAdaptiveness>()->adaptiveness(1);
  for (int frame = 0; frame < 10 * 60; ++frame) app.Frame();

  const View view = View::Current();
  const Ref<DiskUI> disk = game->GetBelow<MinigameInputDiskUI>()->disks().back();
  Pointers::Current().Press(0, view.ToScreen(Finger::On(*disk)));
  app.Frame();
  if (!disk->pointer()) state.SkipWithError("The disk is closed");
  Pointers::Current().Move(0, view.ToScreen(Vec2{2, -1}));
  for (auto _ : state) app.Frame();
}
BENCHMARK_CAPTURE(AimedFrame, boats, "WordPaintball")->Name("game/Paintball")->Iterations(30 * 60);
BENCHMARK_CAPTURE(AimedFrame, pancakes, "DorezEdova")->Name("game/DorezEdova")->Iterations(30 * 60);
BENCHMARK_CAPTURE(AimedFrame, balloons, "RezivurArazide")->Name("game/RezivurArazide")->Iterations(30 * 60);
BENCHMARK_CAPTURE(AimedFrame, stars, "SuperSearch")->Name("game/SuperSearch")->Iterations(30 * 60);
BENCHMARK_CAPTURE(AimedFrame, treeHouse, "FunDOva")->Name("game/DOva")->Iterations(30 * 60);

}  // namespace

}  // namespace Tandrel::Aiming
