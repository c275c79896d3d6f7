#pragma once

#include "engine/core/App.h"
#include "minigame/Minigame.h"
#include "minigame/models/MinigameInputStruggleDetector.h"

namespace Tandrel {

/// Loads a game and leads it past its first screens to its start, with no tutorial, clock or offer of help to
/// get in the way of a measurement. Fails when it doesn't get there within ten seconds.
inline Ref<Minigame> OpenGame(App& app, const std::string& scene) {
  app.scenes.Load(scene);
  app.Frame();
  const Ref<Minigame> game = FindAny<Minigame>();
  game->info->hasOnBoarding = false;
  game->timer->SetActive(false);
  if (const auto help = game->GetBelow<MinigameAutoQuickHelpProcess>()) help->SetActive(false);

  const MinigameFlow& flow = *game->flow;
  for (int left = 600; !flow.gameStart->isOnStack(); --left) {
    if (left == 0) throw InvalidOperationError(scene + " doesn't start");
    for (const Ref<Node>& screen : {flow.complexityScreen, flow.handednessScreen, flow.titleScreen}) {
      if (screen->isCurrent()) screen->Next();
    }
    app.Frame();
  }
  return game;
}

}  // namespace Tandrel
