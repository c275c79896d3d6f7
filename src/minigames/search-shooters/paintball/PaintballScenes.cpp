#include "engine/core/Scene.h"
#include "engine/physics/Collider.h"
#include "minigame/Minigame.h"
#include "minigame/framework/LerpVariables.h"
#include "minigame/framework/spawning/Spawner.h"
#include "minigames/search-shooters/aiming/Forms.h"
#include "minigames/search-shooters/aiming/Lob.h"
#include "minigames/search-shooters/paintball/Boat.h"
#include "minigames/search-shooters/paintball/Lagoon.h"
#include "minigames/search-shooters/paintball/PaintballControllers.h"

namespace Tandrel::Paintball {

TEMPLATE(toyBoat, Boat&) {}

// The paint is light, so that a word can be read on it.
TEMPLATE(paintBall, Aiming::Lob& ball) {
  constexpr Color pink = 0xFF9DB0_rgb, yellow = 0xFFC247_rgb, green = 0x8FE08A_rgb, blue = 0x7CCBFF_rgb;
  ball.colorGradient = {
      {{.25f, pink}, {.26f, yellow}, {.5f, yellow}, {.51f, green}, {.75f, green}, {.76f, blue}}};
}

/// Cover stands in front of a berth, and hides the hull of a boat there but not its sail.
static void BuildCover(SortingGroup& cover, const std::string& name, const std::string& picture,
                       float height) {
  const Vec2 middle{0, -.75f - height / 2};
  cover.object().name(name);
  const auto sprite = cover.At(middle).Add<Sprite>(picture, height);
  cover.At(middle).Add<Cutout>(picture, height);
  cover.Attach<BoxCollider>(Vec2{sprite->size().x * .7f, height}, middle)->isTrigger = true;
  cover.After(0, [group = Ref<SortingGroup>(cover)] {
    group->order = Boat::OrderAt(group->object().position().y + Boat::waterline) + 2;
  });
}

TEMPLATE(isletBush, SortingGroup& bush) { BuildCover(bush, "Bush", "islet-bush", 1.9f); }
TEMPLATE(lagoonRock, SortingGroup& rock) { BuildCover(rock, "Rock", "lagoon-rock", 1.7f); }

static const AssetOf<SimpleSpawner> lagoonCover("Paintball cover", [](SimpleSpawner& cover) {
  cover.templates = {isletBush, lagoonRock};
  cover.templateSelectionMethod = SimpleSpawner::TemplateSelectionMethod::RandomSequential;
});

// At their berths no two boats overlap, and none lies under the bar, a disk or the elephant. The masts of the
// lower row stand in the gaps of the upper one.
static void AddBerths(Builder& game) {
  const auto points = game.Add<MinigameScreenPoints>();
  points->onScreen->AddMarkers({{-5.1f, 2.2f}, {-1.7f, 2.4f}, {1.7f, 2.3f}, {5.1f, 2.2f}});
  points->onScreen->AddMarkers({{0, -1.45f}, {3.4f, -1.55f}});
  for (const float y : {2.6f, 1.8f}) points->offScreen->AddMarkers({{-17, y}, {-14, y}, {14, y}, {17, y}});

  const auto boats = game.Add<MinigameRoamingAIAgent2DGroup>();
  boats->agentCollectiveMoveSpeed = 9;
  boats->agentMoveSpeed = ByAdaptiveness(1.4f, 2.4f);
  boats->agentMoveChance = ByAdaptiveness(.42f, .2f);
}

static Ref<Minigame> AddPaintball(Scene& scene, const std::string& title,
                                  MinigameType type = MinigameType::Minigame) {
  const auto game = scene.Add<Minigame>(title, type);
  game->Explain("paintball.help.1");
  game->OfferHelp(std::chrono::seconds(20));
  game->AddMusic("paintball-lagoon");
  game->Add<PaintballAudio>();

  game->Add<Lagoon>();
  AddBerths(*game);
  game->Add<MinigameTargets>()->spawner = MakeAsset<SimpleSpawner>("Paintball boats", toyBoat);
  game->Add<MinigameObstacles>()->spawner = lagoonCover;
  game->Add<MinigameVFXPlayer>();

  Aiming::AddControls(*game, "paint-flies", 320);
  game->At(Lagoon::trunk).Add<Aiming::Thrower>(paintBall);
  game->Add<PaintballGameLogic>();
  game->Add<PaintballMinigameController>();
  game->AddTutorial<PaintballOnBoardingController>();
  return game;
}

SCENE(WordPaintball) { Aiming::PlayWithWords(*AddPaintball(scene, "Paint the Word")); }

SCENE(LetterPaintball) { Rounds::Letters(*AddPaintball(scene, "Paint the Letter"), Aiming::RoundSize()); }

SCENE(CharacterPaintball) { Rounds::Sounds(*AddPaintball(scene, "Paint the Sound"), Aiming::RoundSize()); }

SCENE(FunPaintball) { Aiming::PlayWithPictures(*AddPaintball(scene, "Paint the Sails")); }

SCENE(NarrativeLetterPaintball) {
  Rounds::Narrated(*AddPaintball(scene, "Paint the Letter", MinigameType::NarrativeMinigame));
}

SCENE(NarrativeCharacterPaintball) {
  Rounds::Narrated(*AddPaintball(scene, "Paint the Sound", MinigameType::NarrativeMinigame));
}

}  // namespace Tandrel::Paintball
