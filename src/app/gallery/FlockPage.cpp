#include "app-frame/pointer/Draggable.h"
#include "app/gallery/Playground.h"
#include "engine/core/Random.h"
#include "engine/drawing/Sprite.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Button.h"
#include "minigame/framework/motion/Boids.h"
#include "minigame/framework/spawning/Spawner.h"

using namespace Tandrel;

TEMPLATE(shoalFish, Boid2D& fish) {
  fish.Attach<CircleCollider>(.3f);
  const Ref<SceneObject> body = fish.Add("Body");
  body->localAngles({0, 0, 90});
  const Ref<Sprite> tail = body->At({-.35f, 0}).Add<Sprite>("fish-tail", .55f, Vec2{.96f, .5f});
  tail->color = body->Add<Sprite>("fish-skin", .9f)->color = Theme::bright[Random::Range(0, 7)];
  body->Add<Sprite>("fish-face", .9f);
}

static const AssetOf<SimpleSpawner> shoal("GalleryShoal",
                                          [](SimpleSpawner& shoal) { shoal.templates = {shoalFish}; });

GALLERY_PAGE(Flock, "tropical-fish") {
  const Ref<Playground> sea = Playground::Lay(page, "sea-above", "Drag the ring: the shoal follows");
  const Ref<Boid2DController> flock = page.Add<Boid2DController>();
  const Ref<Sprite> ring = page.Add<Sprite>("lifebuoy", 1.6f);
  ring->Attach<Draggable>();
  flock->center = ring->object();
  flock->boundsOffset = {};
  flock->boundsSize = {18, 9};
  flock->velocity = 3;
  flock->rotationSpeed = 140;

  const auto add = [=] {
    const Ref<Boid2D> fish = shoal->Spawn<Boid2D>();
    fish->object().SetParent(flock->object());
    fish->object().position(flock->bounds().At({Random::Value(), Random::Value()}));
    flock->AddBoid(fish);
  };
  for (int i = 0; i < 12; ++i) add();
  sea->controls->Add<Button>("One more", Theme::secondary)->onClicked += {flock, add};
  sea->controls->Add<Button>("One fewer", Theme::secondary)->onClicked +=
      {flock, [=] {
         if (flock->boidsCount() > 0) shoal->Despawn(flock->boids().front());
       }};
}
