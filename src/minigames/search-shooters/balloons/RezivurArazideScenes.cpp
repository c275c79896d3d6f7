#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "engine/core/Scene.h"
#include "engine/ui/Image.h"
#include "minigame/Minigame.h"
#include "minigame/framework/spawning/Spawner.h"
#include "minigame/ui/input/DiskMechanics.h"
#include "minigames/search-shooters/aiming/Forms.h"
#include "minigames/search-shooters/balloons/Cockpit.h"
#include "minigames/search-shooters/balloons/RezivurArazideControllers.h"
#include "minigames/search-shooters/balloons/Sky.h"

namespace Tandrel::RezivurArazide {

namespace {

/// Blows the bubble at the balloon that is most in the middle of the ring. The nearest one may only brush the
/// ring with its rim, and the child would get an error for the right word.
class BubbleMechanic : public DiskShooterMechanic {
  Ref<SceneObject> ChooseTarget(const LollipopUI& lollipop) const override {
    const auto offCentre = [&](const auto& hit) {
      const Vec2 seen = View::Current().Flatten(hit.collider->object().position()).value_or(Vec2());
      return Length(seen - lollipop.reticleWorldPosition().xy());
    };
    return std::ranges::min(lollipop.hits(), {}, offCentre).collider->object();
  }
};

}  // namespace

TEMPLATE(lostBalloon, Balloon&) {}

TEMPLATE(soapBubble, Bubble&) {}

static const AssetOf<SFXAudioEvent> engineHum("RezivurArazide engine", [](SFXAudioEvent& hum) {
  hum.clips = FindEffect("rezivurarazide-engine")->clips;
  hum.playStrategy = PlayStrategy::Loop;
});

static void AddSounds(Minigame& game) {
  game.AddMusic("rezivurarazide-tune");
  const auto audio = game.Add<RezivurArazideAudio>();
  for (int line = 1; line <= 5; ++line) {
    audio->audioInstructions.push_back(FindVoice("rezivurarazide.instructions." + std::to_string(line)));
  }
  audio->challengeGenerated = FindVoice("rezivurarazide.generated.1");
  audio->challengeSpawned = FindVoice("rezivurarazide.spawned.1");
  audio->challengesIncorrectHit = FindVoice("rezivurarazide.incorrect.1");
  audio->flightAmbience = engineHum;
  audio->flightAmbiencePitchRange = {1, 1.3f};
  audio->missileShoot = FindEffect("rezivurarazide-blow");
  audio->missileHit = FindEffect("rezivurarazide-plop");
}

/// The two horns on the plane's nose, which take turns.
static void AddBubbleGun(Builder& game, const Sky& sky) {
  const auto gun =
      game.Add<MinigameGun>()->Attach<Gun>(MakeAsset<SimpleSpawner>("RezivurArazide bubbles", soapBubble));
  gun->muzzleVelocity = 24;
  const auto muzzle = gun->Attach<GunMuzzle>();
  for (const float side : {1.f, -1.f}) {
    muzzle->points.push_back(
        sky.camera->At({Cockpit::rightHorn * Vec2{side, 1}, sky.camera->focalLength()}).Add("Horn"));
  }
  game.Add<BubbleMechanic>()->slideReminder = "rezivurarazide.slide.1";
}

/// Lets the rings look into the sky, and the view follow them by a few degrees.
static Ref<CockpitView> AddAiming(Builder& game, const Sky& sky) {
  auto& lollipops = Aiming::AddControls(game, "blow-bubbles", 340)->orientationLookup;
  for (const auto& [side, lollipop] : lollipops) {
    lollipop->detectionMode = LollipopUI::DetectionMode::ThreeD;
    lollipop->detectionDistance = 60;
    lollipop->detectionRadius = .6f;
  }
  const auto view = sky.camera->Attach<CockpitView>();
  view->renderCamera = sky.camera;
  view->leftViewPoint = lollipops[InputOrientation::Left]->reticle()->object();
  view->rightViewPoint = lollipops[InputOrientation::Right]->reticle()->object();
  view->idleViewPoint = {.5f, .5f};
  view->rotationFalloffAngle = 3;
  view->rotationCurve = {{{0, 1}, {1, .05f, -1.5f}}};
  view->rotationXRange = {1, -1};
  view->rotationYRange = {-2.5f, 2.5f};
  view->rotationZRange = {2, -2};
  return view;
}

static Ref<Minigame> AddRezivurArazide(Scene& scene, const std::string& title) {
  const auto game = scene.Add<Minigame>(title);
  game->info->hasComplexity = true;
  game->timer->mainDuration = std::chrono::seconds(90);
  game->Explain("rezivurarazide.help.1");
  game->OfferHelp(std::chrono::seconds(20));
  AddSounds(*game);

  const auto data = game->Add<RezivurArazideMinigameData>();
  const auto sky = game->Add<Sky>(*data);
  game->Add<Cockpit>();
  game->Add<MinigameTargets>()->spawner = MakeAsset<SimpleSpawner>("RezivurArazide balloons", lostBalloon);
  game->Add<MinigameVFXPlayer>();

  data->cockpitView = AddAiming(*game, *sky);
  // Balloons come only while the disk is held, and one may be in the ring of a child who has only looked.
  game->GetBelow<MinigameInputDiskUI>()->needsSlide = true;
  AddBubbleGun(*game, *sky);
  game->Add<RezivurArazideGameLogic>();
  game->Add<HoldReminder>();
  game->Add<RezivurArazideMinigameController>();
  game->AddTutorial<RezivurArazideOnboardingController>();
  return game;
}

SCENE(RezivurArazide) {
  const auto game = AddRezivurArazide(scene, "Word Balloons");
  // A slow beginner can still read a word.
  game->GetBelow<RezivurArazideMinigameData>()->topSpeedAtFun = 1;
  Aiming::PlayWithWords(*game);
}

SCENE(FunRezivurArazide) { Aiming::PlayWithPictures(*AddRezivurArazide(scene, "Bubble Plane")); }

}  // namespace Tandrel::RezivurArazide
