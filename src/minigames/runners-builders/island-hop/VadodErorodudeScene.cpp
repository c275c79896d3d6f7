#include "engine/core/Scene.h"
#include "engine/core/SmoothDamp.h"
#include "engine/core/Template.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Sprite.h"
#include "minigame/Minigame.h"
#include "minigame/Rounds.h"
#include "minigame/framework/LerpVariables.h"
#include "minigame/framework/MinigameAnalytics.h"
#include "minigame/framework/levels/LevelPieceProvider.h"
#include "minigame/models/MinigameAdaptiveness.h"
#include "minigame/steps/TaughtSoFar.h"
#include "minigame/ui/screens/MinigameHUDUI.h"
#include "minigames/runners-builders/island-hop/VadodErorodudeControllers.h"

namespace Tandrel::VadodErorodude {

namespace {

/// Glides after the follower, which leaps whenever the ship sets sail or a pointer is pressed.
class GlidingCamera : public Camera {
 public:
  explicit GlidingCamera(Ref<Follower> follower) : _follower(follower) {}

 private:
  void OnFrame() override {
    const float wanted = _follower->object().position().x + VadodErorodudeGameLogic::viewAhead;
    object().position({SmoothDamp(object().position().x, wanted, _velocity, .4f), 0});
  }

  const Ref<Follower> _follower;
  float _velocity = 0;
};

class NextArchipelago : public LevelPieceProvider {
  Ref<LevelPiece> GetLevelPiece() override;
};

const AssetOf<NextArchipelago> nextArchipelago("VadodErorodude archipelagos");

TEMPLATE(archipelago, Archipelago& piece) {
  piece.neighborsToGenerate[LevelPiece::Direction::Right] = nextArchipelago;
}

TEMPLATE(lifebuoy, Waypoint& end) { end.Add<Sprite>("lifebuoy", 1.05f); }

Ref<LevelPiece> NextArchipelago::GetLevelPiece() { return Ref<Archipelago>(archipelago); }

Ref<LevelGenerator2D> AddSea(Minigame& game) {
  const auto generator = game.Add<LevelGenerator2D>();
  const auto first = generator->Add<Archipelago>();
  first->neighborsToGenerate[LevelPiece::Direction::Right] = nextArchipelago;
  generator->rootPieces = {first};
  generator->generationArea = {{0, 0}, {1, 0}};
  generator->isGenerateImmediatelyAtStart = true;
  generator->At({-Archipelago::size.x, 0}).Add<Archipelago>()->index = -1;  // open water, for wide screens
  return generator;
}

void AddVoyage(Minigame& game) {
  constexpr float west = Archipelago::checkpointOffset.x, north = 4.8f;
  const auto ship = game.At(Vec3(Archipelago::checkpointOffset)).Add<Ship>();
  const auto route = game.Add<RouteManager>();
  route->Attach<RouteLineRenderer>();
  route->rootWaypoint = ship->waypoint;
  route->waypointEnd = lifebuoy;
  route->waters = {{west, -north}, {-west, north}};
  ship->routeNavigator->speed = ByAdaptiveness(3.2f, 4.4f);
  ship->routeNavigator->routeManager = route;

  const auto follower = game.At({west, 0}).Add<Follower>();
  follower->target = ship->object();
  follower->shouldFollowY = false;
  follower->shouldClampX = true;
  follower->clamp = {{west, 0}, {west, 0}};
  game.Add<GlidingCamera>(follower);

  game.Add<VadodErorodudeNavigationUI>()->shipPointer->targetTransform = ship->object();
  game.Add<RoutePointer>()->shipTransform = ship->object();
  const auto logic = game.Add<VadodErorodudeGameLogic>();
  logic->ship = ship;
  logic->routeManager = route;
  logic->cameraFollower = follower;
  logic->levelGenerator2D = AddSea(game);
}

}  // namespace

SCENE(VadodErorodude) {
  const auto game = scene.Add<Minigame>("Island Hop");
  game->info->promptMode = MinigamePromptMode::Visual;
  game->info->hasComplexity = true;
  game->timer->mainDuration = std::chrono::seconds(150);
  game->timer->gracePeriodDuration = std::chrono::seconds(60);
  game->GetBelow<MinigameHUDUI>()->hasPromptButtonInTutorial = true;
  game->Explain("vadod.help.1");
  game->OfferHelp(std::chrono::seconds(15));
  game->Add<MinigameLiteracyAdaptivenessDriver>();
  game->Add<MinigameLiteracyAnalyticsTrigger>();
  const IntReference decoys = ByAdaptiveness(2, 3);
  if (Lessons::IsBeginner()) {
    Rounds::Pictures(*game, {.decoys = decoys});
  } else {
    Rounds::WordsOrPictures(*game, {.decoys = decoys});
  }

  game->Add<VadodErorodudeAudio>();
  game->Add<PostObstacleHitUI>();
  game->Add<MinigameHandUI>();
  AddVoyage(*game);
  game->Add<VadodErorodudeMinigameController>();
  game->AddTutorial<VadodErorodudeOnboardingController>();
}

}  // namespace Tandrel::VadodErorodude
