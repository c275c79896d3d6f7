#include "engine/core/Scene.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/Sprite.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Image.h"
#include "minigame/Minigame.h"
#include "minigame/Rounds.h"
#include "minigame/framework/LerpVariables.h"
#include "minigame/framework/MinigameAnalytics.h"
#include "minigame/framework/spawning/Killzone.h"
#include "minigame/models/MinigameFastCorrectReading.h"
#include "minigames/cards-memory/pinball/PinballControllers.h"
#include "progress/MinigameVariables.h"

namespace Tandrel::Pinball {

namespace {

constexpr float wallX = 6.5f, floorY = -4.62f, cupY = -3.7f, cupHomeX = 8.05f;
/// A reading within this time is fast. The spoken question takes nearly half of it; a prompt that sounds the
/// word out after a mistake takes longer than all of it.
constexpr std::chrono::seconds fastReading{4};

/// Bubbles that keep rising from the sea floor.
const ParticleStyle air{.colors = {white.Alpha(.35f)},
                        .size = .16f,
                        .growth = 1.9f,
                        .count = 2,
                        .isEndless = true,
                        .life = 6,
                        .speed = 1.2f,
                        .spread = 24,
                        .drag = 0};

void AddReef(Minigame& game) {
  game.backdrop->At(Centre).Add<Image>("reef", 1500);
  game.At({0, floorY - .1f}).Add<Sprite>("pinball-hole", 1.2f);
  for (const float x : {-5.6f, 5.3f}) game.At({x, -4}).Add<Particles>(air)->Play();
  for (const float x : {-4.8f, -1.6f, 1.6f, 4.8f}) game.At({x, 0}).Add<PinballPin>();
  for (const float y : {1.3f, -1.3f}) {
    for (const float x : {-3.2f, 0.f, 3.2f}) game.At({x, y}).Add<PinballPin>();
  }
}

Ref<Sprite> AddGlow(const Spot& spot, Vec2 size) {
  const auto glow = spot.Add<Sprite>("pinball-glow");
  glow->size(size);
  glow->order = 2;
  return glow;
}

// The floor is a net over a hole, which frays before it tears.
void AddNet(PinballMinigameWalls& walls) {
  const auto floor = walls.AddWall(PinballWallType::Floor, {{-wallX, floorY - .2f}, {wallX, floorY}});
  const auto net = floor->Add<Sprite>("pinball-net", 1.2f);
  floor->glowSprite = AddGlow(floor->At({0, 0}), {2.2f * wallX, 1.4f});
  floor->onLivesChanged +=
      {net, [=](int lives) { net->picture(lives > 1 ? "pinball-net" : "pinball-frayed-net"); }};
}

void AddWalls(Minigame& game) {
  const auto walls = game.Add<PinballMinigameWalls>();
  for (const float side : {-1.f, 1.f}) {
    const auto wall = walls->AddWall(PinballWallType::Wall, Rect::Around({side * (wallX + 1), 0}, {2, 16}));
    wall->glowSprite = AddGlow(wall->At({-side * .8f, 0}), {1.3f, 10});
  }
  walls->AddWall(PinballWallType::Wall, {{-wallX, 5.4f}, {wallX, 8}});
  AddNet(*walls);
}

void AddCups(Minigame& game, PinballCupType left, PinballCupType right) {
  const auto cups = game.Add<PinballMinigameCups>();
  cups->AddCup(right, {cupHomeX, cupY})->playAreaHorizontalSize = 2 * cupHomeX;
  cups->AddCup(left, {-cupHomeX, cupY})->playAreaHorizontalSize = 2 * cupHomeX;
  game.At({0, cupY}).Add<PinballPlayArea>()->Attach<BoxCollider>(Vec2{2 * wallX, 2})->isTrigger = true;
}

Ref<SceneObject> AddInk(Minigame& game) {
  const auto ink = game.At({0, 0}).Add<Sprite>("pinball-ink");
  ink->size({2.15f * wallX, 1.75f});
  ink->order = 12;
  ink->SetActive(false);
  return ink->object();
}

template <class Logic>
Ref<Minigame> AddPinball(Scene& scene, std::string title, std::vector<Vec2> pearlsStart) {
  const auto game = scene.Add<Minigame>(std::move(title));
  game->info->hasComplexity = true;
  game->OfferHelp(std::chrono::seconds(15));
  game->Add<MinigameHandUI>();
  game->Add<MinigameVFXPlayer>();
  game->Add<PinballAudio>();
  AddReef(*game);
  AddWalls(*game);

  const auto pearls = game->Add<PinballMinigameBalls>();
  pearls->ballSpawnPoints = std::move(pearlsStart);
  pearls->speed = ByAdaptiveness(2.8f, 5.f);
  const auto hole = game->At({0, floorY - 1.6f}).Add<Killzone>(pearls->ballSpawner);
  hole->Attach<BoxCollider>(Vec2{4 * wallX, 2})->isTrigger = true;
  const auto logic = game->Add<Logic>();
  logic->obscuredBand = AddInk(*game);
  for (const float x : {-8.25f, 8.25f}) logic->necklaces.push_back(game->At({x, 1.2f}).Add<Necklace>());
  return game;
}

}  // namespace

SCENE(Pinball) {
  const auto game = AddPinball<VoroDuvaruvGameLogic>(scene, "Word Pinball",
                                                     {{-4.2f, 3.2f}, {-1.2f, 2}, {1.2f, 2}, {4.2f, 3.2f}});
  game->info->promptMode = MinigamePromptMode::Visual;
  game->timer->mainDuration = std::chrono::seconds(90);
  game->GetBelow<AffirmationSystem>()->highKeyTime = std::chrono::seconds(3);  // leaves time to read the word
  game->Explain("pinball.help.1");
  game->GetBelow<MinigameVisualPromptUI>()->ShowNextButton(false);
  game->Add<PinballTargetDisplayUI>();
  // Keeps balls out from behind the word's board.
  game->At({0, 4.1f}).Add<PinballWall>(PinballWallType::Wall, Vec2{6.3f, 2.7f});
  AddCups(*game, PinballCupType::Tick, PinballCupType::Cross);

  Rounds::Words(*game, {.decoys = VoroDuvaruvGameLogic::decoyCount});
  const auto reading = game->Add<MinigameFastCorrectReading>();
  reading->fastCorrectReadingCriteria = fastReading;
  // Half of all guesses are right.
  reading->leastRightPercent = 90;
  game->Add<MinigameLiteracyAdaptivenessDriver>()->driver.defaultDownStep = .2f;
  game->Add<MinigameLiteracyAnalyticsTrigger>();
  game->Add<VoroDuvaruvMinigameController>();
  game->AddTutorial<VoroDuvaruvOnboardingController>()->words = {
      .target = MakeGameElement(
          {.gPCText = GPCText::Parse("p-p/i-i1/n-n"), .audio = FindClip("wordaudios.pin.1.en-GB")}),
      .decoys = {MakeGameElement({.gPCText = GPCText::Parse("s-s/a-a1/t-t")})}};
}

SCENE(FunPinball) {
  const auto game = AddPinball<FunPinballGameLogic>(scene, "Pinball", {{-3, 3.9f}, {0, 3.9f}, {3, 3.9f}});
  game->info->promptMode = MinigamePromptMode::Custom;
  game->Explain("pinball.funhelp.1");
  AddCups(*game, PinballCupType::Tick, PinballCupType::Tick);  // one for either hand
  game->Add<FunPinballMinigameController>();
}

}  // namespace Tandrel::Pinball
