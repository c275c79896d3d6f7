#include "app/gallery/Gallery.h"
#include "engine/core/Random.h"
#include "engine/drawing/Sprite.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/ui/Button.h"

using namespace Tandrel;

namespace {

/// Counts what falls in.
class Basket : public Component {
 public:
  Ref<Label> count;

 private:
  void OnTriggerEnter(Collider&) override { count->text(std::to_string(++_caught)); }
  int _caught = 0;
};

}  // namespace

static void AddPlank(GalleryPage& page, Vec3 place, float degrees) {
  const Ref<Panel> plank = page.At(place).Add<Panel>(Theme::brass);
  plank->size({5, .3f});
  plank->object().localAngles({0, 0, degrees});
  plank->Attach<BoxCollider>();
}

static void DropBall(GalleryPage& page) {
  const Ref<Sprite> ball = page.At({Random::Range(-2.f, 2.f), 6}).Add<Sprite>("soccer-ball", .8f);
  ball->Attach<CircleCollider>(.38f)->bounciness = .6f;
  ball->Attach<RigidBody>();
  ball->After(12, [=] { ball->object().Destroy(); });
}

GALLERY_PAGE(Physics, "soccer-ball") {
  AddPlank(page, {-2, 1.5f}, -20);
  AddPlank(page, {2.5f, -.5f}, 25);
  const Ref<Sprite> basket = page.At({-1.5f, -3.8f}).Add<Sprite>("basket", 2.4f);
  basket->order = 1;
  basket->Attach<BoxCollider>(Vec2{1.6f, .3f})->isTrigger = true;
  const Ref<Basket> catcher = basket->Attach<Basket>();
  catcher->count = page.screen->At(TopRight).Add<Row>(Theme::plate)->Add<Label>("0", Theme::title);
  page.screen->At(BottomRight).Add<Button>("Drop a ball")->onClicked += {&page, [&page] { DropBall(page); }};
}
