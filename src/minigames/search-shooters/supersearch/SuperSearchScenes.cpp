#include "engine/core/Scene.h"
#include "minigame/Minigame.h"
#include "minigame/framework/LerpVariables.h"
#include "minigame/framework/spawning/Spawner.h"
#include "minigame/ui/input/DiskMechanics.h"
#include "minigames/search-shooters/aiming/Forms.h"
#include "minigames/search-shooters/supersearch/NightSky.h"
#include "minigames/search-shooters/supersearch/SuperSearchControllers.h"
#include "progress/MinigameVariables.h"

namespace Tandrel::SuperSearch {

TEMPLATE(constellation, Constellation&) {}

/// Everything but the rules, the sounds, the tutorial and the content.
static Ref<Minigame> AddNight(Scene& scene, const std::string& title, MinigameType type) {
  const auto game = scene.Add<Minigame>(title, type);
  game->OfferHelp(std::chrono::seconds(30));
  game->AddMusic("search-night");

  game->Add<NightSky>();
  // At these points no two pictures overlap, and all keep clear of the moon, the bat, the bar and the disks.
  game->Add<MinigameScreenPoints>()->onScreen->AddMarkers(
      {{-3.3f, 3.5f}, {-.2f, 2.1f}, {3, 3.5f}, {-3.9f, .2f}, {2.9f, .1f}, {6.2f, 1.4f}});
  game->Add<MinigameTargets>()->spawner = MakeAsset<SimpleSpawner>("Search constellations", constellation);
  game->Add<MinigameVFXPlayer>();

  constexpr float reach = .4f;  // the ring turns gold exactly where a search would find something
  for (const auto& [side, lollipop] : Aiming::AddControls(*game, "glass-icon", 300)->orientationLookup) {
    lollipop->detectionRadius = reach;
  }
  game->Add<MinigameSpyglass>()->Attach<Spyglass>()->searchRadius = reach;
  game->Add<DiskFinderMechanic>();
  game->Add<SuperSearchMinigameController>();
  return game;
}

static Ref<Minigame> AddSearch(Scene& scene, const std::string& title,
                               MinigameType type = MinigameType::Minigame) {
  const auto game = AddNight(scene, title, type);
  game->Explain("search.help.1");
  game->Add<SuperSearchAudio>();
  game->Add<SuperSearchGameLogic>();
  game->AddTutorial<SuperSearchOnboardingController>();
  return game;
}

SCENE(SuperSearch) {
  const auto game = AddSearch(scene, "Pictures in the Stars");
  game->info->hasScoring = true;
  Rounds::Pictures(*game, {.decoys = ByAdaptiveness(3, 5)})->shouldGetGameWordsByDifficultyValue = false;
}

SCENE(CharacterSearch) { Rounds::Sounds(*AddSearch(scene, "Friends in the Stars"), Aiming::RoundSize()); }

SCENE(NarrativeCharacterSearch) {
  Rounds::Narrated(*AddSearch(scene, "Friends in the Stars", MinigameType::NarrativeMinigame));
}

SCENE(SoundSearch) {
  const auto game = AddNight(scene, "Sounds in the Stars", MinigameType::Minigame);
  game->Explain("search.sound-help.1");
  game->Add<SoundSearchMinigameAudio>();
  game->Add<SoundSearchMinigameLogic>();
  game->AddTutorial<SoundSearchOnboardingController>()->onboardingRound = {
      .phonemeKeys = {PhonemeKey::S, PhonemeKey::M, PhonemeKey::T},
      .targets = {{MakeGameElement({.gPCText = GPCText::Parse("s-s/u-u1/n-n")})}}};
  Rounds::FirstSounds(*game, 1, ByAdaptiveness(3, 5));
}

}  // namespace Tandrel::SuperSearch
