#include "engine/core/Random.h"
#include "minigame/Minigame.h"
#include "minigames/cards-memory/grumpy-moles/DeveloperScreens.h"
#include "minigames/cards-memory/grumpy-moles/Meadow.h"
#include "minigames/cards-memory/grumpy-moles/ZiduZezudorControllers.h"

namespace Tandrel::ZiduZezudor {

using MinigameVariables::gamingAdaptiveness;

static const AssetOf<FloatVariable> popDuration("Mole pop duration");

static SpawnChanceLerp Chance(float min, float mid, float secondMid, float max) {
  SpawnChanceLerp chance(min, max, gamingAdaptiveness);
  chance.mid = mid;
  chance.secondMid = secondMid;
  return chance;
}
static const AssetOf<SpawnChanceLerpVariable> happyChance("Happy mole chance",
                                                          [](SpawnChanceLerpVariable& chance) {
                                                            chance.lerp = Chance(.15f, .25f, .35f, .4f);
                                                          });
static const AssetOf<SpawnChanceLerpVariable> angryChance("Angry mole chance",
                                                          [](SpawnChanceLerpVariable& chance) {
                                                            chance.lerp = Chance(.85f, .75f, .65f, .6f);
                                                          });

TEMPLATE(happyMole, ZiduZezudorMole& mole) {
  mole.popInPopOutDurationSeconds = popDuration;
  mole.idleDurationSeconds = ByAdaptiveness(7.f, 2.5f);
}
TEMPLATE(angryMole, ZiduZezudorMole& mole) {
  Build_happyMole(mole);
  mole.Get<GameTarget>()->isRightTarget = true;
}
static const AssetOf<ProbabilitySpawner> allMoles("Moles", [](ProbabilitySpawner& spawner) {
  spawner.templates = {{angryMole, angryChance}, {happyMole, happyChance}};
});
static const AssetOf<SimpleSpawner> angryMoles("Angry moles", [](SimpleSpawner& spawner) {
  spawner.templates = {angryMole};
});

/// The Crazy layout: untidy rows, each shorter than the one above, which keeps the lower corners free for the
/// disk and the puffin.
struct Molehills : PointGeneratorStrategy {
  std::vector<Vec3> Generate(const PointGenerator&, int count) const override {
    std::vector<Vec3> points;
    for (int row = 0, length = 5; length > 0; ++row, --length) {
      for (int i = 0; i < length && int(points.size()) < count; ++i) {
        points.push_back({(i - (length - 1) / 2.f) * 5.2f + Random::Range(-.5f, .5f),
                          3 - row * 3.5f + Random::Range(-.35f, .35f)});
      }
    }
    return points;
  }
};

static void AddClub(Minigame& game) {
  game.Add<MinigameInputDiskUI>("mallet-icon");
  game.Add<MinigameAmbidextrousInputController>();
  const auto club = game.Add<Club>();
  club->hitRadius = 1;  // about the radius of the lollipop's ring
  club->rightHandedOffset = {-.5f, 1.4f};
  club->leftHandedOffset = {.5f, 1.4f};
  for (const auto& [side, lollipop] : game.Add<MinigameInputLollipopUI>(220)->orientationLookup) {
    lollipop->reticleDistance(140);  // so short that a finger on the mole itself strikes it too
    lollipop->Attach<CanvasGroup>()->blocksRaycasts = false;  // `ClubGuide` moves it over the disk
    lollipop->detectionRadius = club->hitRadius;
  }
  game.Add<ZiduZezudorDiskClubMechanic>()->slideReminder = "moles.reminder.1";
}

static void AddField(Minigame& game) {
  game.backdrop->Fill().Add<Meadow>();
  game.Add<ZiduZezudorBurrows>();
  game.Add<MinigameTargets>()->spawner = allMoles;
  game.Add<MinigameScreenPoints>()->onScreen->strategy = std::make_unique<Molehills>();
  game.Add<MinigameVFXPlayer>();

  const auto data = game.Add<ZiduZezudorMinigameData>();
  data->outMolePopInPopOutDurationSeconds = popDuration;
  data->funBurrowConfig = {.gridGapX = .4f, .gridGapY = .9f};
  data->trickyBurrowConfig = {.gridHeight = 3, .gridGapY = .6f};
  data->renderCamera = game.At({0, 1.25f}).Add<Camera>();
  const auto fireworks = game.Add<FireworksController>(
      std::vector<Vec2>{{-6.5f, 5}, {6.5f, 5.2f}, {-2.3f, 5.6f}, {2.4f, 5.4f}, {-8.2f, 2.4f}, {8.2f, 2.6f}},
      4.4f);
  fireworks->Attach<SortingGroup>(Layer::Field, -1000);
  data->fireworks = fireworks->GetAllBelow<Firework>();
}

static Ref<Minigame> AddGame(Scene& scene) {
  auto game = scene.Add<Minigame>("Grumpy Moles");
  game->info->promptMode = MinigamePromptMode::Custom;
  game->info->hasComplexity = game->info->hasHandedness = game->info->hasScoring = true;
  game->timer->gracePeriodDuration = {};  // there is no round to finish
  game->Explain("moles.help.1");
  AddClub(*game);
  AddField(*game);
  game->Add<MinigameHandUI>();
  game->Add<ClubGuide>();
  game->OfferHelp();
  game->Add<ZiduZezudorAudio>();
  game->Add<ZiduZezudorHotStreak>();
  game->Add<ZiduZezudorGameLogic>();
  game->Add<ZiduZezudorMinigameController>();
  return game;
}

SCENE(ZiduZezudor) {
  AddGame(scene)->AddTutorial<ZiduZezudorOnboardingController>()->angryMoleSpawner = angryMoles;
}

SCENE(ZiduZezudorTuning) {
  auto game = AddGame(scene);
  game->GetBelow<MinigameAutoQuickHelpProcess>()->SetActive(false);
  game->Add<DebugStatsUI>(happyChance, angryChance);
  game->Add<ZiduZezudorTimeTestUI>();
}

}  // namespace Tandrel::ZiduZezudor
