#include "app/gallery/Gallery.h"
#include "engine/core/Template.h"
#include "engine/core/Time.h"
#include "engine/drawing/CameraImage.h"
#include "engine/drawing/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "literacy/lumaglyph/Lumaglyph.h"
#include "minigame/framework/motion/Conveyor.h"
#include "minigame/framework/shooting/PaintballBullet.h"
#include "minigame/framework/targets/LumaglyphTarget2D.h"
#include "minigame/framework/targets/SpriteGroup.h"
#include "minigame/ui/actors/MinigameVFXPlayer.h"
#include "minigame/ui/input/DiskMechanics.h"
#include "minigame/ui/tutorial/MinigameHandUI.h"
#include "minigame/ui/tutorial/MinigameSpotlightUI.h"

using namespace Tandrel;

namespace {

/// Turns the camera slowly from side to side.
class Sway : public Component {
  void OnPhysicsStep() override {
    _seconds += Time::fixedDelta;
    object().angles({4, 14 * std::sin(_seconds / 2), 3 * std::sin(_seconds / 3)});
  }

  float _seconds = 0;
};

/// Shows what lies under the ring of a lollipop, magnified.
class Magnifier : public CameraImage {
 public:
  Magnifier(const Ref<PerspectiveCamera>& camera, const Ref<LollipopUI>& lollipop)
      : CameraImage(camera, 999), _lollipop(lollipop) {}

 private:
  void OnLateFrame() override { camera->object().forward(_lollipop->ray().direction); }

  const Ref<LollipopUI> _lollipop;
};

TEMPLATE(flyingWord, LumaglyphTarget2D& card) {
  card.Attach<SpriteGroup>()->sizeTargets = {card.Add<Panel>(Theme::page)};
  card.Attach<BoxCollider3D>();
  card.Attach<ConveyorObject>()->moveSpeed = 3;
  card.lumaglyph(card.At({0, -.45f}).Add<Lumaglyph>(GPCText(), 110));
}

TEMPLATE(flyingPaint, PaintballBullet& ball) {
  ball.mode = PaintballBullet::Mode::ThreeD;
  ball.splatSpawner = {};
  ball.colorGradient = {{{0, Theme::coral}, {1, Theme::sun}}};
}

const AssetOf<SimpleSpawner> flyingPaints("GalleryFlyingPaint",
                                          [](SimpleSpawner& balls) { balls.templates = {flyingPaint}; });

/// Adds the sea with its islands, and returns the boat.
Ref<Sprite> AddSeaInDepth(GalleryPage& page) {
  constexpr float level = -4;
  const auto sea = page.At({0, level, 30}).Add<Panel>(Surface{.top = 0x8FD3EE_rgb, .bottom = 0x2F8FB8_rgb});
  sea->size({400, 100});
  sea->layer = Layer::Backdrop;
  sea->object().angles({90, 0, 0});
  const auto stand = [&](const char* picture, float x, float z, float height) {
    return page.At({x, level, z}).Add<Sprite>(picture, height, Vec2{.5f, .05f});
  };
  stand("far-island", 30, 60, 9);
  stand("far-island", -34, 45, 7);
  stand("island", 2, 24, 9);
  stand("island", -11, 9, 6);
  for (const float z : {2.f, 8.f, 14.f, 20.f}) stand("buoy", 9, z, 2);
  return stand("sailboat", -3, 4, 3);
}

void AddFlyingWords(GalleryPage& page) {
  const auto conveyor = page.Add<ConveyorLayer>(Vec3{-16, 4, 34}, Vec3{12, 1, -6});
  conveyor->minSpawnInterval = conveyor->maxSpawnInterval = 4;
  for (const char* word : {"sh-sh/i-i1/p-p", "c-c/a-a1/t-t", "m-m/u-u1/d-d", "s-s/u-u1/n-n"}) {
    const Ref<LumaglyphTarget2D> card = page.Add(flyingWord);
    card->gPCText(GPCText::Parse(word));
    conveyor->Add(card->Get<ConveyorObject>());
  }
}

/// Adds a gun with its disks and lollipops, and returns the right hand's lollipop.
Ref<LollipopUI> AddShootingInDepth(GalleryPage& page) {
  const auto effects = page.Add<MinigameVFXPlayer>();
  const auto gun = page.Add<MinigameGun>()->Attach<Gun>(*flyingPaints);
  gun->muzzleVelocity = 30;
  gun->onBulletHit += {effects, [=](const BulletHitResult& shot) {
                         for (const Ref<SceneObject>& hit : shot.hits) effects->CorrectEvent(hit->position());
                       }};
  const auto disks = page.Add<MinigameInputDiskUI>("blow-bubbles");
  const auto lollipops = page.Add<MinigameInputLollipopUI>();
  for (const auto& [side, lollipop] : lollipops->orientationLookup) {
    lollipop->detectionMode = LollipopUI::DetectionMode::ThreeD;
    lollipop->detectionDistance = 60;
  }
  page.Add<DiskShooterMechanic>();
  page.After(0, [=] {
    disks->Show();
    lollipops->Show();
  });
  return lollipops->orientationLookup[InputOrientation::Right];
}

}  // namespace

GALLERY_PAGE(Depth, "telescope") {
  page.Attach<MinigameBehaviour>();
  const auto camera = page.Add<PerspectiveCamera>();
  camera->object().position({0, 0, -camera->focalLength()});
  camera->Attach<Sway>();
  const Ref<Sprite> boat = AddSeaInDepth(page);
  AddFlyingWords(page);
  const Ref<LollipopUI> lollipop = AddShootingInDepth(page);
  lollipop->reticle()->At(Centre).Size(230, 230).Add<Magnifier>(camera->Add<PerspectiveCamera>(7.f),
                                                                lollipop);

  const auto hands = page.Add<MinigameHandUI>();
  const auto spotlights = page.Add<MinigameSpotlightUI>();
  page.screen->At(Top).Add<Row>(Theme::plate)->Add<Toggle>("Show the boat")->onValueChanged +=
      {hands, [=](bool shows) {
         if (shows) {
           hands->Show();
           spotlights->Show();
           hands->hand().StartFollow(boat);
           spotlights->StartFollow(0, boat);
         } else {
           hands->Hide();
           spotlights->Hide();
         }
       }};
}
