#include "app-frame/scenery/Moving.h"
#include "app/gallery/Gallery.h"
#include "engine/core/Time.h"
#include "engine/drawing/Sprite.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Toggle.h"
#include "minigame/framework/spawning/Spawner.h"
#include "minigame/ui/actors/MinigameVFXPlayer.h"
#include "minigame/ui/input/DiskMechanics.h"
#include "minigame/ui/input/LollipopPointer.h"

using namespace Tandrel;

namespace {

/// A bullet that floats after its target; without one it bursts where it is.
class Bubble : public Bullet {
  void Fire() override { object().position(start); }
  void Pause() override { enabled(false); }
  void Resume() override { enabled(true); }

  void OnFrame() override {
    if (!target) return TriggerOnHit({});
    const Vec3 way = target->position() - object().position();
    const float step = travelSpeed * Time::delta();
    if (Length(way) <= step) return TriggerOnHit({target});
    object().position(object().position() + Normalized(way) * step);
  }
};

TEMPLATE(bubble, Bubble& bubble) { bubble.Add<Sprite>("soap-bubble", 1.2f)->order = 1; }

const AssetOf<SimpleSpawner> bubbles("Gallery bubbles",
                                     [](SimpleSpawner& spawner) { spawner.templates = {bubble}; });

void AddFlyers(GalleryPage& page) {
  float x = -5.4f;
  for (const char* name : {"balloon", "kite", "butterfly", "honeybee"}) {
    const Ref<Sprite> flyer = page.Named(name).At(Vec3{x, 1}).Add<Sprite>(name, 1.7f);
    flyer->Attach<CircleCollider>(.8f);
    flyer->Attach<SphereCollider3D>(.8f);
    flyer->Attach<Moving>(Moving::Way{.move = {.5f, .7f}, .turn = 6, .seconds = 2.6f + x / 8});
    x += 3.6f;
  }
}

/// Counts what the spyglass finds and the gun hits.
void AddScoring(GalleryPage& page, Label& score) {
  const auto players = page.Add<MinigamePlayer>();
  players->players = {players->Add<MinigamePlayerData>()};
  players->players[0]->onScoreSet +=
      {&score, [&](int value) { score.text("Hits: " + std::to_string(value)); }};
  const auto effects = page.Add<MinigameVFXPlayer>();
  const auto count = [=](const auto& result) {
    for (const Ref<SceneObject>& thing : result.hits) {
      effects->CorrectEvent(thing->position());
      players->AddPlayerScore(0, 1);
    }
  };

  page.Add<MinigameSpyglass>()->Attach<Spyglass>()->onTargetSearch += {players, count};
  const auto gun = page.Add<MinigameGun>()->Attach<Gun>(*bubbles);
  gun->muzzleVelocity = 10;
  gun->Attach<GunMuzzle>()->points = {page.At(Vec3{-2, -6}).Add("Muzzle"),
                                      page.At(Vec3{2, -6}).Add("Muzzle")};
  gun->onBulletHit += {players, count};
}

}  // namespace

GALLERY_PAGE(Aiming, "bullseye") {
  page.Attach<MinigameBehaviour>();
  AddFlyers(page);
  const auto pointer = page.At(Vec3{0, -4}).Add<LollipopPointer>();
  pointer->reticleDistanceToCenter(1.6f);
  pointer->color(Theme::sun);

  const auto disks = page.Add<MinigameInputDiskUI>("glass-icon");
  const auto lollipops = page.Add<MinigameInputLollipopUI>();
  const auto finder = page.Add<DiskFinderMechanic>();
  const auto shooter = page.Add<DiskShooterMechanic>();
  shooter->SetActive(false);
  page.After(0, [=] {
    disks->Show();
    lollipops->Show();
  });

  const auto bar = page.screen->At(Top).Add<Row>(Theme::plate);
  bar->Add<Toggle>("Shoot")->onValueChanged +=
      {disks, [=](bool shoots) {
         using enum LollipopUI::DetectionMode;
         finder->SetActive(!shoots);
         shooter->SetActive(shoots);
         for (const auto& [side, lollipop] : lollipops->orientationLookup) {
           lollipop->detectionMode = shoots ? ThreeD : TwoD;
           disks->orientationLookup[side]->sprite(FindPicture(shoots ? "blow-bubbles" : "glass-icon"));
         }
       }};
  bar->Add<Toggle>("The first press picks a hand")->onValueChanged += {disks, [=](bool picks) {
                                                                         if (picks) {
                                                                           disks->SetAmbidextrousMode();
                                                                         } else {
                                                                           disks->Revert();
                                                                         }
                                                                       }};
  AddScoring(page, *bar->Add<Label>("", Theme::heading));
}
