#include "app-frame/scenery/Scenery.h"
#include "engine/core/Scene.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/Sprite.h"
#include "minigame/Minigame.h"
#include "minigame/Rounds.h"
#include "minigame/framework/MinigameAnalytics.h"
#include "minigame/framework/spawning/Spawner.h"
#include "minigame/models/MinigameAdaptiveness.h"
#include "minigames/cards-memory/fishing/DiskFishingMechanic.h"
#include "minigames/cards-memory/fishing/FishingControllers.h"
#include "minigames/cards-memory/fishing/LetterFishingGameLogic.h"

namespace Tandrel::Fishing {

TEMPLATE(swimmer, Fish&) {}

// Kelp hides the fish behind it, but the looking glass still shows them.
TEMPLATE(kelp, SortingGroup& clump) {
  clump.order = 15;
  for (const float x : {-.3f, .3f}) {
    const auto frond = clump.At({x, -5.7f}).Add<Sprite>("fishing-kelp", 4.9f + x, Vec2{.5f, 0});
    frond->object().localAngles({0, 0, -12 * x});
    frond->After(0, [=] {
      frond->Animate({.seconds = 5 + x,
                      .step =
                          [=](float share) {
                            frond->object().localAngles({0, 0, 4 * std::sin(2 * pi * share) - 12 * x});
                          },
                      .repeats = -1});
    });
  }
}

static void AddSky(Builder& game) {
  game.At({0, 4}).Size(26, 9).Add<Panel>(Surface{.top = 0x8FD6F2_rgb, .bottom = 0xFFF3D2_rgb});
  game.At({5.2f, 1.5f}).Size(1.9f, 1.9f).Add<Panel>(Scenery::Sun());
  game.At({3.4f, 4.2f}).Add<Sprite>("cloud", .8f);
  game.At({-8.1f, 2.5f}).Add<Sprite>("cloud", .9f);
  game.At({3.4f, -.1f}).Add<Sprite>("hills", 3)->color = 0xA9DCC0_rgb;
}

static void AddSea(Builder& game) {
  game.At({0, -3.45f}).Add<Sprite>("under-water", 9);
  game.At({-8.1f, -3.5f}).Add<Sprite>("coral-garden", 3);
  game.At({-4.6f, -6.1f}).Add<Sprite>("spiral-shell", .9f);  // for tall screens
  game.At({1.6f, -6.2f}).Add<Sprite>("crab", 1.1f);
  const ParticleStyle bubbles{.colors = {white.Alpha(.5f)},
                              .size = .2f,
                              .growth = 1.5f,
                              .count = 2,
                              .isEndless = true,
                              .life = 4,
                              .speed = .9f,
                              .spread = 30,
                              .gravity = -.2f,
                              .drag = .1f};
  for (const Vec2 at : {Vec2{-6.9f, -3.9f}, Vec2{8.4f, -4.4f}}) game.At(at).Add<Particles>(bubbles)->Play();
}

/// `lines` is the prefix of the audio keys of this form's voice lines.
template <class Logic>
static Ref<Logic> AddFishing(Minigame& game, const std::string& lines) {
  game.info->hasComplexity = true;
  game.Explain(lines + "help.1");
  game.OfferHelp(std::chrono::seconds(15));
  AddSky(game);
  game.Add<Boat>();
  AddSea(game);
  game.Add<FishingRod>();
  game.Add<MinigameTargets>()->spawner = MakeAsset<SimpleSpawner>("Fishing fish", swimmer);
  game.Add<MinigameObstacles>()->spawner = MakeAsset<SimpleSpawner>("Fishing kelp", kelp);

  const auto audio = game.Add<FishingAudio>();
  audio->onBoardingStartVOX = FindVoice(lines + "start.1");
  audio->onBoardingInstructionsVOX = FindVoice(lines + "instructions.1");
  audio->onBoardingEndVOX = FindVoice(lines + "end.1");

  game.Add<MinigameInputDiskUI>("glass-icon");
  game.Add<MinigameInputLollipopUI>();
  game.Add<MinigameAmbidextrousInputController>();
  game.Add<DiskFishingMechanic>()->slideReminder = "fishing.slide.1";
  game.Add<MinigameHandUI>()->handOffset = {30, -70};
  game.Add<MinigameSpotlightUI>()->spotlightSize = {400, 400};

  const auto logic = game.Add<Logic>();
  logic->data.fishBoidsController = game.At({0, -1.9f}).Add<Shoal>();
  game.Add<FishingMinigameController>();
  game.AddTutorial<FishingOnboardingController>();
  game.Add<FishingPlayerAnimatorController>();
  return logic;
}

SCENE(Fishing) {
  const auto game = scene.Add<Minigame>("Fishing");
  AddFishing<FunFishingGameLogic>(*game, "fishing.");
  Rounds::Things(*game, {MakeGameElement({.name = "Fish",
                                          .audio = FindClip("fishing.prompt.1.en-GB"),
                                          .image = FindPicture("tropical-fish")})});
}

SCENE(LetterFishing) {
  const auto game = scene.Add<Minigame>("Letter Fishing");
  game->timer->mainDuration = std::chrono::seconds(90);
  game->timer->gracePeriodDuration = std::chrono::seconds(60);
  game->Add<MinigameGPCBuilder>();
  game->Add<MinigameLiteracyAdaptivenessDriver>();
  game->Add<MinigameLiteracyAnalyticsTrigger>(MinigameLiteracyAnalyticsTrigger::Mode::OnSequenceFinished);
  Rounds::Pictures(*game)->query = {.minLetters = 3, .maxLetters = 4};
  AddFishing<LetterFishingGameLogic>(*game, "fishing.letter");
}

}  // namespace Tandrel::Fishing
