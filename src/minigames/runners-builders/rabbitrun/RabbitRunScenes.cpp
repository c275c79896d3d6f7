#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/Sea.h"
#include "app-frame/scenery/Ship.h"
#include "engine/core/MoveTowards.h"
#include "engine/core/Time.h"
#include "engine/drawing/SkeletonAnimation.h"
#include "engine/drawing/Sprite.h"
#include "minigame/Minigame.h"
#include "minigame/framework/motion/Scrolling.h"
#include "minigame/models/MinigameComplexity.h"
#include "minigame/models/MinigameScorer.h"
#include "minigames/runners-builders/rabbitrun/Coast.h"
#include "minigames/runners-builders/rabbitrun/RabbitRunControllers.h"
#include "minigames/runners-builders/rabbitrun/RabbitRunCues.h"
#include "minigames/runners-builders/rabbitrun/RabbitRunPlayer.h"

namespace Tandrel::RabbitRun {

using Platformer::JumpSettings;

constexpr float slowestSpeed = 4;
static const AssetOf<FloatVariable> runningSpeed("RabbitRun speed");

/// A tap rises 1.7 units and lasts three quarters of a second, a full charge twice as much of both.
static const AssetOf<JumpSettings> rabbitJump("RabbitRun jump", [](JumpSettings& jump) {
  jump.minHeight = jump.maxHeight = 3.4f;
  jump.apexTime = .75f;
  jump.forwardDistance = .8f;
  jump.factorMin = .85f;
  jump.factorDecreasePerJump = .05f;
  jump.factorCooldownTimeAddedPerJump = 1.7f;
});

namespace {

/// Eases the running speed to what the level and the child's skill ask for.
class Pace : public MinigameModule {
  void OnEnableModule() override { runningSpeed->SetValue(slowestSpeed); }
  void OnLateFrame() override {
    const float wanted = slowestSpeed + .7f * _complexity->index() + 1.4f * _adaptiveness->adaptiveness();
    runningSpeed->SetValue(MoveTowards(runningSpeed->value(), wanted, Time::delta()));
  }

  Needs<MinigameComplexity> _complexity{*this};
  Needs<MinigameAdaptiveness> _adaptiveness{*this};
};

/// The game's clock: the ship sails from the harbour to the lighthouse.
class Voyage : public MinigameModule {
 public:
  Voyage() {
    const auto ship = At(Centre).Add<Ship>(std::vector<std::string>{"s", "a", "t", "p"});
    ship->object().localScale(.18f);
    ship->Attach<Moving>(Moving::Way{.move = {0, 4}, .turn = 1.4f, .seconds = 2.2f});
  }

 private:
  void OnFrame() override {
    if (!_timer) return;
    const bool isUnderWay = _timer->state() == MinigameTimerWithGracePeriod::State::MainDuration;
    object().anchoredPosition({Blend(-560.f, 620.f, isUnderWay ? _timer->completionNormal() : 1), 160});
  }

  Needs<MinigameTimerWithGracePeriod> _timer{*this, Optional};
};

/// Lies on the ground below the rabbit that carries it.
class RabbitShadow : public Component {
  void OnLateFrame() override {
    const Vec2 above = object().position().xy() + Vec2{0, 1};
    const RayHit ground = Physics::RayCast(above, {0, -1}, Physics::noLimit, LayersNamed({groundLayer}));
    _shadow->SetActive(bool(ground));
    _shadow->object().position(ground.point);
    _shadow->object().localScale(1.16f - .16f * ground.distance);
  }

  const Ref<Sprite> _shadow = Named("Shadow").Add<Sprite>("soft-shadow", .42f);
};

/// Fills the rabbits' baskets, scores their carrots, and has the run commented on.
class Harvest : public MinigameModule {
  void OnEnableModule() override {
    for (const auto& player : _players->GetPlayers<RabbitRunPlayerData>()) Follow(player->playerInstance);
    Listen(_flow->gameStart->onVisit, [this] { _vox->StartGameEvent(_players->playerCount()); });
  }

  void Follow(const Ref<RabbitRunPlayer>& rabbit) {
    const Ref<Particles> sparkle = rabbit->At({-.6f, 2}).Add<Particles>(ParticleStyles::sparkle);
    const Ref<Particles> confetti = rabbit->At({0, 1}).Add<Particles>(ParticleStyles::confetti);
    sparkle->style.count = 8;
    Listen(rabbit->onCarrotInteraction, [=, this] { Collect(1, *sparkle); });
    Listen(rabbit->onCarrotBundleInteraction, [=, this] {
      Collect(3, *sparkle);
      _vox->GetPickableEvent();
    });
    Listen(rabbit->onObstacleJumpInteraction, [this] {
      _chimes->SuccessfulJumpEvent();
      _vox->SuccessfulJumpEvent();
    });
    Listen(rabbit->onObstacleInteraction, [this] { _vox->HitObstacleEvent(); });
    Listen(_flow->gameEnd->onVisit, [=, this] { After(2, [=] { confetti->Play(); }); });
  }

  void Collect(int carrots, Particles& sparkle) {
    constexpr int carrotsPerLoad = 15, mostLoads = 3;
    sparkle.Play();
    if (!_flow->onBoardingStart->isOnStack()) _scorer->CustomScoreIncrease(carrots);
    const int load = std::min(1 + _scorer->totalScore() / carrotsPerLoad, mostLoads);
    if (std::exchange(_load, load) == load) return;
    _chimes->CollectPickUpEvent();
    for (const auto& player : _players->GetPlayers<RabbitRunPlayerData>()) {
      player->playerInstance->figure->SetAnimation("load-" + std::to_string(load), false, 1);
    }
  }

  Needs<MinigameFlow> _flow{*this};
  Needs<MinigamePlayer> _players{*this};
  Needs<MinigameScorer> _scorer{*this};
  const Ref<RabbitRunMinigameVoxManager> _vox = Add<RabbitRunMinigameVoxManager>();
  const Ref<RabbitRunMinigameSFXManager> _chimes = Add<RabbitRunMinigameSFXManager>();
  int _load = 0;
};

/// The speed of a world that moves past a rabbit. After the end it still takes a tossed rabbit to the shore.
class PassingSpeed : public GenericCustomVariable<float> {
 public:
  Ref<RabbitRunPlayer> rabbit;

  float GetValue() override {
    return std::max(rabbit->GetMoveSpeed(), rabbit->playerJump.isJumping ? rabbitJump->forwardDistance : 0);
  }
};

}  // namespace

/// All but the play field.
template <class Logic>
static Ref<Minigame> AddRun(Scene& scene, const char* title, const char* help) {
  const auto game = scene.Add<Minigame>(title);
  game->info->promptMode = MinigamePromptMode::Custom;
  game->info->hasComplexity = game->info->hasScoring = true;
  game->timer->gracePeriodDuration = {};
  game->Explain(help);
  AdaptivenessDriver& driver = game->GetBelow<MinigameGamingAdaptivenessDriver>()->driver;
  driver.fastPhaseUpStep = .04f;  // there are many more carrots than other games have answers
  driver.defaultUpStep = .015f;

  for (const Ref<DiskUI>& disk : game->Add<MinigameInputDiskUI>("hop")->disks()) {
    disk->delay(rabbitJump->jumpChargeTime);
    disk->isMirrored(false);
  }
  game->Add<MinigameHandUI>();
  game->OfferHelp(std::chrono::seconds(15));  // it can take ten until there is something to jump for
  game->Add<MinigamePlayer>();
  game->Add<RabbitRunMinigameData>();
  game->Add<RabbitRunAudio>();
  game->Add<RabbitRunAudioController>();
  game->Add<Pace>();
  game->Add<Harvest>();
  game->Add<Logic>();
  game->Add<RabbitRunMinigameController>();

  Canvas& sea = *game->backdrop;
  Scenery::OpenSea(sea, 100);
  sea.At(Centre, {-760, 160}).Add<Image>("harbour-town", 150);
  sea.At(Centre, {810, 186}).Add<Image>("far-island", 180);
  sea.At(Centre, {-560, 160}).Add<Voyage>();
  Scenery::Waves(sea, 72);
  Scenery::Sunbeams(sea);
  return game;
}

/// Each further rabbit runs behind the one before.
template <class Player>
static Ref<RabbitRunPlayer> AddRabbit(Minigame& game, Color fur = white) {
  const Ref<MinigamePlayer> players = game.GetBelow<MinigamePlayer>();
  const int index = int(players->players.size());
  const Ref<RabbitRunPlayer> rabbit = game.At({-4.2f - 1.3f * index, groundY}).Add<Player>();
  rabbit->Attach<SortingGroup>(Layer::Field, 20 - index);
  rabbit->Attach<RabbitShadow>();
  rabbit->figure->color = fur;
  rabbit->figure->Get<SortingGroup>()->order = 1;
  rabbit->gameSpeed = runningSpeed;
  rabbit->playerJump.settings = rabbitJump;
  rabbit->playerMovement.initialSpeed = 4.2f;
  rabbit->playerKnockBack.knockBackDistance = 3;
  rabbit->playerPositionClamping.maxPlayerXOffset = 4;

  const Ref<RabbitRunPlayerData> player = players->Add<RabbitRunPlayerData>();
  player->playerInstance = rabbit;
  players->players.push_back(player);
  players->playerCount(index + 1);
  return rabbit;
}

/// Two endless rows of waves, which pass more slowly than the land. `mover` is the camera or the land.
static void AddSwell(Minigame& game, SceneObject& mover) {
  const bool isCamera = bool(mover.Get<Camera>());
  const Ref<ParallaxController> swell = game.Add<ParallaxController>();
  swell->referenceTransform = mover;
  for (const auto& [y, share, tint, order] :
       {std::tuple{-2.5f, .2f, Scenery::nearer, -3}, {-5.2f, .5f, Scenery::nearest, -1}}) {
    const Ref<BackgroundRepeater> row = swell->At({0, y}).Add<BackgroundRepeater>();
    if (!isCamera) row->referenceTransform = mover;
    for (const float place : {1, 0}) {
      const Ref<Sprite> waves = row->Add<Sprite>("swell-near", 4.2f);
      waves->object().localPosition({place * waves->size().x, 0});
      waves->color = tint;
      waves->order = order;
      row->background.push_back({waves->object()});
    }
    swell->backgrounds.push_back({row->object(), isCamera ? share : 1 - share});
  }
}

/// A coast that stands still, and a camera that travels along it.
static void AddTravellingView(Minigame& game) {
  const auto camera = game.Add<Camera>()->Attach<Platformer::CameraScroller>();
  camera->gameSpeed = runningSpeed;
  camera->smoothSpeed = 2.5f;
  AddSwell(game, camera->object());
  const auto data = game.GetBelow<RabbitRunMinigameData>();
  data->cameraScroller = camera;
  data->outPlatformIndex = game.Add<Coast>(true)->platformIndex;
}

SCENE(RabbitRun) {
  auto game = AddRun<RabbitRunGameLogic>(scene, "Rabbit Run", "rabbitrun.help.1");
  game->Add<MinigameAmbidextrousInputController>();
  game->AddTutorial<RabbitRunOnBoardingController>();
  AddRabbit<RabbitRunPlayer>(*game);
  AddTravellingView(*game);
}

// The tutorial waits for a carrot, which only a single rabbit reports: two are told the rules as they start.
SCENE(RabbitRunTwoPlayer) {
  auto game = AddRun<RabbitRunGameLogic>(scene, "Two Rabbits", "rabbitrun.twohelp.1");
  AddRabbit<RabbitRunPlayer>(*game);
  AddRabbit<RabbitRunPlayer>(*game, 0xF0C090_rgb);
  AddTravellingView(*game);
}

SCENE(RabbitRunAR) {
  auto game = AddRun<RabbitRunARGameLogic>(scene, "Rolling Coast", "rabbitrun.help.1");
  game->Add<MinigameAmbidextrousInputController>();
  game->AddTutorial<RabbitRunOnBoardingController>();
  const AssetOf<PassingSpeed> speed("RabbitRun passing speed");
  speed->rabbit = AddRabbit<RabbitRunARPlayer>(*game);

  const Ref<Coast> coast = game->Add<Coast>(false);
  coast->Attach<Platformer::WorldScroller>()->gameSpeed = speed;
  AddSwell(*game, coast->object());
  game->GetBelow<RabbitRunMinigameData>()->outPlatformIndex = coast->platformIndex;
}

}  // namespace Tandrel::RabbitRun
