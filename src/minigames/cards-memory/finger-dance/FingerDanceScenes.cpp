#include "engine/core/Scene.h"
#include "engine/ui/Image.h"
#include "minigame/Minigame.h"
#include "minigame/Rounds.h"
#include "minigame/ui/actors/OnlyPuffin.h"
#include "minigames/cards-memory/finger-dance/FingerDanceControllers.h"
#include "minigames/cards-memory/finger-dance/FingerDanceTwoPlayerMinigameController.h"

namespace Tandrel::FingerDance {

using RaceMode = FingerDanceTwoPlayerMinigameController::GameMode;

static Ref<Minigame> AddEvening(Scene& scene, std::string title, const char* help) {
  auto game = scene.Add<Minigame>(std::move(title));
  game->info->promptMode = MinigamePromptMode::Custom;
  game->Explain(help);
  game->Add<MinigameHandUI>()->handOffset = {75, -100};
  game->Add<FingerDanceAudio>();
  game->backdrop->At(Centre).Add<Image>("evening", 1440);
  game->backdrop->At(Centre, {0, -490}).Add<Image>("deck", 520);
  return game;
}

/// Lets the puffin duck behind the deck's edge while another screen shows him.
static void AddPuffin(Minigame& game, FingerDanceGameLogic& rules) {
  const Ref<Puffin> puffin = rules.puffin = game.At({0, -3.75f}).Add<Puffin>(3);
  game.Add<OnlyPuffin>([puffin](bool isThere) {
    const float from = puffin->object().localPosition().y, height = isThere ? -3.75f : -10.5f;
    puffin->Animate(
        {.seconds = .4f,
         .ease = EaseType::EaseInOutSine,
         .step = [=](float share) { puffin->object().localPosition({0, Blend(from, height, share)}); },
         .aspect = Aspect::Place,
         .isRealTime = true});
  });
}

static Ref<Minigame> AddDance(Scene& scene, std::string title) {
  auto game = AddEvening(scene, std::move(title), "fingerdance.help.1");
  game->info->hasComplexity = true;
  game->Add<FingerDanceMinigameController>();
  game->AddTutorial<FingerDanceOnboardingController>();
  game->OfferHelp(std::chrono::seconds(15));  // for a child who goes through the dance in mind first
  game->Add<MinigameVFXPlayer>();

  auto rules = game->Add<FingerDanceGameLogic>();
  rules->smallFireworks = game->Add<FireworksController>(
      std::vector<Vec2>{{-6, 1.5f}, {5.9f, 1.8f}, {0, 1.6f}, {-3, 2.6f}, {3, .9f}}, 4.6f);
  rules->largeFireworks =
      game->Add<FireworksController>(std::vector<Vec2>{{-5.2f, 1.6f}, {5.4f, 1.9f}, {0, 1.5f}}, 6.6f);
  rules->group = game->Add<Garland>();
  rules->onProgress += {rules->group->rigging->At({0, 4.4f}).Add<Bulbs>(), &Bulbs::Show};

  game->At({3.7f, -1.98f}).Add<Sprite>("crab", 1.1f);
  auto lamp = game->At({0, -4.9f}).Add<Sprite>("glow", 5);
  lamp->color = (0xFFD08A_rgb).Alpha(.3f);
  lamp->isLight = true;
  AddPuffin(*game, *rules);
  return game;
}

static Ref<Minigame> AddRace(Scene& scene, std::string title, RaceMode mode = RaceMode::Normal) {
  auto game = AddEvening(scene, std::move(title),
                         mode == RaceMode::Normal ? "fingerdance.racehelp.1" : "fingerdance.listenhelp.1");
  auto race = game->Add<FingerDanceTwoPlayerMinigameController>();
  race->gameMode = mode;
  game->GetBelow<MinigameHandUI>()->handOffset = {45, -45};  // the lanterns are small and close together
  for (const bool isRight : {false, true}) {
    const float side = isRight ? 1 : -1;
    auto half = game->At({4.8f * side, 0}).Add("Player");
    race->players[isRight] = {
        half->Add<FireworksController>(std::vector<Vec2>{{-1.9f, 2.6f}, {1.8f, 2.9f}, {0, .9f}}, 4.4f),
        half->Add<HalfGarland>(side), half->At({0, -4.2f}).Add<Barrel>(isRight ? "bear" : "fox")};
    auto pennant = game->At({side * .2f, 4.3f}).Add<Sprite>("letter-flag", 1.05f, Vec2{0, .5f});
    pennant->color = isRight ? Theme::sea : Theme::coral;
    pennant->object().localScale({side, 1, 1});
  }
  game->At({0, 1.75f}).Add<Sprite>("mast", 12.4f);
  return game;
}

SCENE(FingerDance) { AddDance(scene, "Finger Dance"); }
SCENE(LetterFingerDance) {
  Rounds::Letters(*AddDance(scene, "Letter Dance"), {.targets = SequenceElement::colorCount});
}
SCENE(CharacterFingerDance) {
  Rounds::Sounds(*AddDance(scene, "Friend Dance"), {.targets = SequenceElement::colorCount});
}

SCENE(FingerDanceRace) { AddRace(scene, "Dance Race"); }
SCENE(LetterFingerDanceRace) {
  Rounds::Letters(*AddRace(scene, "Letter Race"), {.targets = HalfGarland::capacity});
}
SCENE(ListeningFingerDanceRace) {
  Rounds::Letters(*AddRace(scene, "Listening Race", RaceMode::AudioMemory),
                  {.targets = HalfGarland::capacity});
}

}  // namespace Tandrel::FingerDance
