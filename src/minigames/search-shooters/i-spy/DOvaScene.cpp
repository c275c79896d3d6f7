#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "engine/core/Scene.h"
#include "minigame/Minigame.h"
#include "minigame/framework/MinigameLoadablesLoader.h"
#include "minigame/ui/MinigameAffirmationAudio.h"
#include "minigames/search-shooters/i-spy/Chameleon.h"
#include "minigames/search-shooters/i-spy/DOvaControllers.h"
#include "minigames/search-shooters/i-spy/DOvaMagnifier.h"
#include "minigames/search-shooters/i-spy/TreeHouse.h"

namespace Tandrel::DOva {

// The game praises with its own affirmations, and the shared ones would finish each find a second time.
static const AssetOf<AffirmationAudioSet> lastWordsOnly("DOva last words", [](AffirmationAudioSet& set) {
  set.lines[AffirmationType::TimeOut] = usualAffirmations->lines.at(AffirmationType::TimeOut);
});

static void AddSounds(Minigame& game) {
  game.AddMusic("dova-tiptoe");
  game.GetBelow<MinigameAffirmationAudio>()->affirmationAudioSet = lastWordsOnly;
  const auto affirmations = game.Add<DOvaAffirmations>();
  affirmations->lowAffirmation = usualAffirmations->lines.at(AffirmationType::LowKey);
  affirmations->highAffirmation = usualAffirmations->lines.at(AffirmationType::HighKey);
  affirmations->noTargetHitClose = FindVoice("dova.warm.1");
  affirmations->noTargetHitFar = FindVoice("dova.cold.1");
  affirmations->decoyHitClose = FindVoice("dova.warm-decoy.1");
  affirmations->decoyHitFar = FindVoice("dova.cold-decoy.1");
}

static void AddForeground(Canvas& canvas) {
  const auto shade = canvas.Fill().Add<Image>("dova-shade");
  shade->covers = true;
  shade->takesTouch = false;
  canvas.At(BottomLeft, {-100, -90}).Add<Image>("near-leaves", 320);
}

static void MakeLookingGlass(const Ref<LollipopUI>& lollipop, Builder& camera) {
  constexpr float lens = 256;
  lollipop->reticleAngle(std::copysign(42.f, lollipop->reticleAngle()));  // or the floor is out of reach
  lollipop->reticleDistance(300);
  lollipop->sprite(FindPicture("dova-handle"));
  lollipop->reticleNormalSprite = FindPicture("dova-glass");
  lollipop->reticleHitSprite = FindPicture("dova-glass-hit");
  lollipop->reticleSprite(lollipop->reticleNormalSprite);
  lollipop->detectionMode = LollipopUI::DetectionMode::ThreeD;
  lollipop->detectionDistance = 40;
  lollipop->detectionRadius = .35f;

  const auto magnifier = lollipop->At(Centre, {0, lollipop->reticleDistance()})
                             .Size(lens, lens)
                             .Add<DOvaMagnifier>(camera.Add<PerspectiveCamera>(), lollipop);
  magnifier->object().SetFirst();
  magnifier->normalFOV = 9.8f;  // the lens then shows the room as large as it is around it
  magnifier->zoomedFOV = 5.8f;
  magnifier->prevPosUpdateTimerDuration = 0;
}

SCENE(FunDOva) {
  const auto game = scene.Add<Minigame>("I Spy");
  game->info->hasScoring = true;
  game->timer->mainDuration = std::chrono::seconds(110);
  game->timer->gracePeriodDuration = std::chrono::seconds(10);
  game->GetBelow<MinigameScorer>()->correctEventScore = 0;
  game->GetBelow<MinigameGamingAdaptivenessDriver>()->SetActive(false);
  game->Add<DOvaGamingAdaptivenessDriver>();
  game->Explain("dova.help.1");
  game->OfferHelp(std::chrono::seconds(25));
  AddSounds(*game);

  const auto camera = game->Add<PerspectiveCamera>(TreeHouse::fieldOfView);
  const auto room =
      game->Add<MinigameTargets>()->Add<TreeHouse>();  // the coach hears of taps below the targets
  game->Add<Chameleon>();
  game->Add<MinigameVFXPlayer>();
  AddForeground(*game->Add<Canvas>(Layer::Screen, -3));
  const auto doors = game->Add<Canvas>(Layer::Screen, -1)->Fill().Add<DOvaDoorTransitionController>();

  const auto populator = game->Add<DOvaTargetPopulator>(room);
  populator->Attach<DOvaContentProvider>();
  game->GetBelow<MinigameLoadablesLoader>()->loadingOperator->loadables.push_back(populator);
  game->Add<DOvaMinigameData>(room)->subRoundsCount = 5;

  for (const auto& [side, lollipop] : Aiming::AddControls(*game, "glass-icon", 280)->orientationLookup) {
    MakeLookingGlass(lollipop, *camera);
  }
  game->GetBelow<MinigameHandUI>()->handOffset = {34, -66};  // or its finger covers the smallest things
  game->Add<MinigameSpyglass>()->Attach<Spyglass>();
  game->Add<DOvaSpyglassMechanic>()->slideReminder = "dova.slide.1";
  game->Add<DOvaGameLogic>();
  game->Add<DOvaMinigameController>(doors);
}

}  // namespace Tandrel::DOva
