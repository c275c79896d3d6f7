#include <benchmark/benchmark.h>

#include "engine/core/App.h"
#include "minigame/Minigame.h"
#include "minigames/cards-memory/FireworksController.h"
#include "minigames/cards-memory/rizi/RiziControllers.h"
#include "minigames/cards-memory/rizi/RiziEgg.h"
#include "minigames/cards-memory/rizi/RiziLevel.h"

namespace Tandrel::Rizi {

/// A frame of the hardest level with all eggs flying, kept in by the tutorial's net, under fireworks.
static void BusiestFrame(benchmark::State& state) {
  App app;
  app.scenes.Load("Rizi");
  app.Frame();
  const Ref<Minigame> game = FindAny<Minigame>();
  game->info->hasComplexity = game->info->hasHandedness = game->info->hasOnBoarding = false;
  game->timer->SetActive(false);
  game->GetBelow<MinigameAutoQuickHelpProcess>()->SetActive(false);
  game->flow->titleScreen->onVisit += {game->flow->titleScreen, &Node::Next};
  while (!game->flow->roundStart->isCurrent()) app.Frame();

  const Ref<RiziMinigameData> data = FindAny<RiziMinigameData>();
  data->level->SetupLevel(MinigameComplexity::Crazy, true);
  FindAny<RiziGameLogic>()->SetupRound();
  for (const Ref<RiziEgg>& egg : data->eggs) egg->StartMovement();
  for (auto _ : state) {
    if (!data->fireworksController->IsFireworksPlaying()) data->fireworksController->PlayFireworks();
    app.Frame();
  }
}
BENCHMARK(BusiestFrame)->Name("game/Rizi");

}  // namespace Tandrel::Rizi
