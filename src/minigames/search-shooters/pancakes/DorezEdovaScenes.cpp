#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "engine/core/Scene.h"
#include "engine/physics/Collider.h"
#include "minigame/Minigame.h"
#include "minigame/framework/motion/FieldLayer.h"
#include "minigame/framework/spawning/Spawner.h"
#include "minigames/search-shooters/aiming/Forms.h"
#include "minigames/search-shooters/aiming/Lob.h"
#include "minigames/search-shooters/pancakes/Breakfast.h"
#include "minigames/search-shooters/pancakes/DorezEdovaControllers.h"

namespace Tandrel::DorezEdova {

TEMPLATE(tossedPancake, Pancake&) {}

// From strawberry to blueberry, and light enough for a word to be read on it.
TEMPLATE(jamBlob, Aiming::Lob& blob) { blob.colorGradient = {{{.6f, 0xFF8190_rgb}, {.7f, 0xB0ABF7_rgb}}}; }

TEMPLATE(deckBell, SortingGroup& bell) {
  bell.order = 12;
  bell.At({0, .55f}).Add<Sprite>("deck-bell", 2.75f);
  bell.At({0, .55f}).Add<Cutout>("deck-bell", 2.75f);
  bell.Attach<CircleCollider>(.7f)->isTrigger = true;
}

static void AddSounds(Minigame& game) {
  game.AddMusic("dorezedova-morning");
  const auto audio = game.Add<DorezEdovaAudio>();
  audio->onboardingStart = FindVoice("dorezedova.start.1");
  audio->onboardingInstruction = FindVoice("dorezedova.instructions.1");
  audio->onboardingFinish = FindVoice("dorezedova.finish.1");
  audio->shoot = FindEffect("dorezedova-flick");
  audio->hit = FindEffect("dorezedova-jam");
}

/// From the pan to behind the far end of the table. The rules say when it releases a pancake.
static Ref<ConveyorLayer> AddArc(Builder& game, float peak) {
  const auto arc = game.Add<FieldLayer>(Vec3(Breakfast::pan), Vec3{6.3f, -5.2f});
  arc->arcPeak = peak;
  arc->isCanSpawn = false;
  return arc;
}

static Ref<Minigame> AddDorezEdova(Scene& scene, const std::string& title) {
  const auto game = scene.Add<Minigame>(title);
  game->info->hasComplexity = true;
  game->timer->mainDuration = std::chrono::seconds(90);
  game->Explain("dorezedova.help.1");
  game->OfferHelp(std::chrono::seconds(25));
  AddSounds(*game);

  game->Add<Breakfast>();
  game->Add<MinigameTargets>()->spawner = MakeAsset<SimpleSpawner>("DorezEdova pancakes", tossedPancake);
  game->Add<MinigameObstacles>()->spawner = MakeAsset<SimpleSpawner>("DorezEdova bell", deckBell);
  game->Add<MinigameVFXPlayer>();

  Aiming::AddControls(*game, "flick-jam", 330);
  game->At(Breakfast::jam).Add<Aiming::Thrower>(jamBlob);
  game->Add<DorezEdovaGameLogic>()->targetConveyors = {AddArc(*game, 9.2f), AddArc(*game, 7.4f)};
  game->Add<DorezEdovaMinigameController>();
  game->AddTutorial<DorezEdovaOnboardingController>();
  return game;
}

SCENE(DorezEdova) {
  const auto game = AddDorezEdova(scene, "Word Pancakes");
  game->GetBelow<DorezEdovaGameLogic>()->data.topSpeedAtFun = 1;  // a slow beginner can still read a word
  Aiming::PlayWithWords(*game);
}

SCENE(FunDorezEdova) { Aiming::PlayWithPictures(*AddDorezEdova(scene, "Pancakes")); }

}  // namespace Tandrel::DorezEdova
