#include "app-frame/scenery/Moving.h"
#include "app-frame/scenery/Sea.h"
#include "engine/core/Scene.h"
#include "engine/ui/Image.h"
#include "minigame/Minigame.h"
#include "minigame/Rounds.h"
#include "minigame/framework/MinigameAnalytics.h"
#include "minigame/models/MinigameAdaptiveness.h"
#include "minigame/ui/screens/MinigameRoundEndUI.h"
#include "minigames/runners-builders/word-builder/WordBuilderControllers.h"

namespace Tandrel::WordBuilder {

TEMPLATE(slotCard, WordBuilderCard&) {}
TEMPLATE(handCard, WordBuilderCard& card) { card.Attach<GameTarget>(); }

static void AddBeach(Canvas& backdrop) {
  Scenery::OpenSea(backdrop, 120);
  backdrop.At(Centre, {330, 182}).Add<Image>("far-island", 150);
  Scenery::Waves(backdrop, 40);
  backdrop.At(Centre).Add<Image>("wash-beach", 1500);
  Scenery::Sunbeams(backdrop);
}

static void AddTub(Builder& game) {
  game.At({.75f, -4.6f}).Add<Sprite>("tub-back", 1.9f)->order = 13;
  game.At({.75f, -6.06f}).Add<Sprite>("tub-front", 4)->order = 16;
  const auto duck = game.At({6.6f, -4.15f}).Add<Sprite>("rubber-duck", 1.1f);
  duck->order = 15;
  duck->takesTouch = false;
  duck->Attach<Moving>(afloat);
  const ParticleStyle suds{.colors = {white.Alpha(.55f), (0xD8F4FF_rgb).Alpha(.6f)},
                           .size = .2f,
                           .growth = 1.5f,
                           .count = 5,
                           .isEndless = true,
                           .life = 4,
                           .speed = 1.1f,
                           .spread = 70,
                           .gravity = -.25f,
                           .drag = .3f};
  for (const float end : {-5.3f, 7.3f}) {
    const auto bubbles = game.At({end, -4.4f}).Add<Particles>(suds);
    bubbles->order = 13;
    bubbles->Play();
  }
}

template <class Logic>
static void AddWashingDay(Minigame& game) {
  game.GetBelow<MinigameHUDUI>()->hasPromptButtonInTutorial = true;  // the towel does the same
  game.OfferHelp(std::chrono::seconds(15));
  AddBeach(*game.backdrop);
  AddTub(game);
  game.Add<WashingLine>();
  game.Add<WordBuilderAudio>();
  game.Add<MinigameGPCBuilder>();
  game.Add<BuilderTurn>();
  game.Add<SpellingVoice>();
  game.Add<MinigameTargets>()->spawner = MakeAsset<SimpleSpawner>("Word builder hand", handCard);
  game.Add<Logic>()->data.targetWordCardSpawner = MakeAsset<SimpleSpawner>("Word builder slots", slotCard);
}

static Ref<Minigame> AddSpellingGame(Scene& scene) {
  const auto game = scene.Add<Minigame>("Washing Day");
  game->timer->mainDuration = std::chrono::seconds(90);
  game->timer->gracePeriodDuration = std::chrono::seconds(60);
  game->Explain("wordbuilder.instructions.1");
  game->Add<MinigameLiteracyAnalyticsTrigger>(MinigameLiteracyAnalyticsTrigger::Mode::OnSequenceFinished);
  game->Add<MinigameHandUI>()->handOffset = {95, -60};
  AddWashingDay<WordBuilderGameLogic>(*game);
  return game;
}

SCENE(WordBuilder) {
  const auto game = AddSpellingGame(scene);
  game->Add<MinigameLiteracyAdaptivenessDriver>();
  Rounds::Words(*game);
  game->Add<WordBuilderMinigameController>();
  game->AddTutorial<WordBuilderOnboardingController>();
}

SCENE(OwnWordBuilder) {
  const auto game = AddSpellingGame(scene);
  Rounds::WordsOrOwnList(*game);
  game->Add<MinigameRoundEndUI>();
  game->Add<OwnWordBuilderMinigameController>();
}

SCENE(NarrativeWordBuilder) {
  const auto game = scene.Add<Minigame>("Washing Day", MinigameType::NarrativeMinigame);
  game->info->hasEnding = false;  // the wind takes the last word, and the lesson goes on
  game->Explain("wordbuilder.narratedhelp.1");
  Rounds::Narrated(*game);
  AddWashingDay<NarrativeWordBuilderGameLogic>(*game);
  game->Add<NarrativeWordBuilderMinigameController>();
}

}  // namespace Tandrel::WordBuilder
