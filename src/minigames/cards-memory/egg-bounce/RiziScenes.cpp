#include "engine/physics/Collider.h"
#include "foundation/pool/Pool.h"
#include "minigame/Minigame.h"
#include "minigame/framework/spawning/Killzone.h"
#include "minigame/ui/actors/FireworksController.h"
#include "minigames/cards-memory/egg-bounce/CaveThings.h"
#include "minigames/cards-memory/egg-bounce/RiziLevel.h"
#include "minigames/cards-memory/egg-bounce/RiziPaddle.h"
#include "minigames/cards-memory/egg-bounce/RiziTwoPlayers.h"

namespace Tandrel::Rizi {

constexpr int lives = 3;

TEMPLATE(spottedEgg, RiziEgg&) {}
static const AssetOf<PoolHolder> eggPool("Rizi egg pool");
static const AssetOf<SimpleSpawner> eggSpawner("Rizi eggs", [](SimpleSpawner& spawner) {
  spawner.templates = {spottedEgg};
  spawner.poolHolder = eggPool;
});

/// The disk's style: smaller than in other games, to fit between the paddle and the screen's edge.
static const ButtonStyle& Handle() {
  static const ButtonStyle handle = [] {
    ButtonStyle style = Theme::action;
    style.height = 210;
    return style;
  }();
  return handle;
}

/// Adds everything but the play field. The two types differ between the game for one and the game for two.
template <class Logic, class Data>
static Ref<Minigame> AddGame(Scene& scene, const char* title, const char* help) {
  auto game = scene.Add<Minigame>(title);
  game->info->promptMode = MinigamePromptMode::Custom;
  game->info->hasComplexity = game->info->hasScoring = true;
  game->Explain(help);
  const Ref<Life> life = game->GetBelow<MinigameLives>()->Get(0);
  life->initialCount = life->maxCount = lives;

  game->Add<MinigameInputDiskUI>("up-down", Handle());
  game->Add<MinigameHandUI>();
  game->OfferHelp();
  game->Add<RiziAudio>();
  game->Add<RiziMinigameHUDUI>()->At(Centre, {0, 440}).Add<RiziLivesDisplay>(lives);
  game->Add<Logic>();
  game->Add<RiziMinigameController>();
  game->AddTutorial<RiziOnboardingController>();

  const Ref<RiziMinigameData> data = game->Add<Data>();
  data->eggSpawner = eggSpawner;
  eggPool->pool = game->Add<Pool>();
  data->eggData.minSize = .55f;
  data->eggData.maxSpeed = 9;
  data->RoundResetModifiers = {0, .5f, .5f};
  data->roundHitsMin = 3;
  data->roundHitsMax = 15;
  data->fireworksController = game->Add<FireworksController>(
      std::vector<Vec2>{{-5, 2}, {3.6f, 2.2f}, {-4.4f, -1.6f}, {3.2f, -1.2f}, {-.6f, 3}}, 4.4f);
  data->fireworksController->Attach<SortingGroup>(Layer::Field, 2);
  return game;
}

/// Adds the cave, and on each of these sides (-1 left, 1 right) a paddle and a nest for the eggs that get
/// past.
static Ref<RiziGameElementsController> AddField(Minigame& game, const std::vector<float>& sides) {
  const auto field = game.Add<RiziGameElementsController>();
  const auto data = game.GetBelow<RiziMinigameData>();
  data->level = field->Add<RiziLevel>(sides.size() > 1);
  field->flipExceptions = {data->level->ship()};
  for (const float side : sides) {
    const Ref<SceneObject> end = field->Add("End");
    end->localScale({side, 1, 1});
    end->At({8, -4.6f}).Add<Hatchery>();
    end->At({10.4f, 0}).Add<Killzone>(eggSpawner)->Attach<BoxCollider>(Vec2{6, 30})->isTrigger = true;
    data->paddles.push_back(end->At({RiziLevel::paddleX, 0}).Add<RiziPaddle>());
  }
  game.GetBelow<RiziGameLogic>()->onEggGone += [nests = field->GetAllBelow<Hatchery>()](const RiziEgg& egg) {
    (egg.lastPlace().x < 0 ? nests.front() : nests.back())->Hatch(egg);
  };
  return field;
}

SCENE(Rizi) {
  auto game = AddGame<RiziGameLogic, RiziMinigameData>(scene, "Egg Bounce", "rizi.help.1");
  game->info->hasHandedness = true;
  game->Add<MinigameAmbidextrousInputController>();
  game->flow->handednessScreen->onLeave += {AddField(*game, {1}), &RiziGameElementsController::Flip};

  auto hud = game->GetBelow<RiziMinigameHUDUI>();
  hud->rightHandednessUI->At(Centre, {-858, 0}).Add<RiziScoreThermometer>(hottestScore);
  hud->leftHandednessUI->At(Centre, {858, 0}).Add<RiziScoreThermometer>(hottestScore);
}

SCENE(RiziTwoPlayer) {
  auto game = AddGame<RiziGameLogic2P, RiziMinigameData2P>(scene, "Eggs for Two", "rizi.twohelp.1");
  for (const auto& paddle : AddField(*game, {-1, 1})->GetAllBelow<RiziPaddle>()) {
    paddle->additionalCeilingHeight = .2f;
  }
  game->Add<PartnerCall>();
  game->Add<ArrowKeyPlayer>();
  auto data = game->GetBelow<RiziMinigameData>();
  data->eggData.initialSpeed = 4;  // slower, since the two paddles are close together
  data->paddleData.initialLength = 3.5f;
  auto audio = game->GetBelow<RiziAudio>();
  audio->prompt = FindVoice("rizi.twoprompt.1");
  audio->onboardingInstructions.front() = FindVoice("rizi.twostart.1");

  auto hud = game->GetBelow<RiziMinigameHUDUI>();
  auto thermometer = hud->At(Centre, {-40, -480}).Add<RiziScoreThermometer>(hottestScore);
  thermometer->LieDown();
  thermometer->object().localScale(.66f);
  hud->At(Centre, {360, -485}).Add<RiziPaddleHitCounter>();
}

}  // namespace Tandrel::Rizi
