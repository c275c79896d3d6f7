#include "app-frame/pointer/Draggable.h"
#include "app-frame/scenery/Scenery.h"
#include "app/gallery/Gallery.h"
#include "engine/data/Format.h"
#include "engine/drawing/Line.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/View.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/ui/Button.h"

namespace Tandrel {

namespace {

/// Follows the finger that holds it, and flies on when it is let go.
class Ball : public Sprite, public IPointerHandler {
 public:
  explicit Ball(const std::string& picture) : Sprite(picture, 1.4f) {
    Attach<CircleCollider>(.66f)->bounciness = .8f;
    object().layer = LayerNamed("Ball");
    _body = Attach<RigidBody>();
  }

 private:
  void OnPointerDown(Pointer& pointer) override { _finger = pointer; }
  void OnPointerUp(Pointer&) override { _finger = {}; }
  void OnPhysicsStep() override {
    if (_finger) _body->velocity = (_finger->worldPosition() - object().position()).xy() * 12;
  }

  Ref<RigidBody> _body;
  Ref<Pointer> _finger;
};

/// A trigger that counts its enter, stay and exit hooks.
class Goal : public Sprite {
 public:
  Goal() : Sprite("goal-net", 3.2f) { Attach<BoxCollider>(Vec2{2.4f, 1.8f})->isTrigger = true; }
  Ref<Label> told;

 private:
  void OnTriggerEnter(Collider&) override { Tell(_in); }
  void OnTriggerStay(Collider&) override { Tell(_steps); }
  void OnTriggerExit(Collider&) override { Tell(_out); }
  void Tell(int& count) {
    ++count;
    told->text(Format("{0} in, {1} out, {2} steps", _in, _out, _steps));
  }

  int _in = 0, _out = 0, _steps = 0;
};

/// Casts a ray and names the first collider that it hits; a finger turns it.
class Lamp : public Sprite, public IDragHandler {
 public:
  Lamp() : Sprite("flashlight", 2) {
    _beam = At({-.62f, .62f}).Add<Line>(.12f);
    _beam->color = Theme::sun;
    _beam->object().localAngles({0, 0, 135});
    object().localAngles({0, 0, -135});
  }
  Ref<Label> told;

 private:
  void OnDrag(Pointer& pointer, Vec2) override {
    const Vec3 way = pointer.worldPosition() - object().position();
    object().localAngles({0, 0, std::atan2(way.y, way.x) * 180 / pi - 135});
  }
  void OnFrame() override {
    const SceneObject& lens = _beam->object();
    const RayHit hit = Physics::RayCast(lens.position().xy(), lens.right().xy());
    _beam->points = {{}, {hit.distance, 0}};
    told->text(hit ? hit.collider->object().name() : "Nothing");
  }

  Ref<Line> _beam;
};

/// Counts the balls under the magnifying glass with an overlap query.
class Glass : public Sprite {
 public:
  Glass() : Sprite("magnifying-glass-tilted-left", 2.4f) {
    Attach<Draggable>();
    _told = At({-.3f, .3f}).Add<Label>("", Theme::title);
  }

 private:
  void OnFrame() override {
    const Vec2 middle = _told->object().position().xy();
    _told->text(std::to_string(Physics::OverlapCircle(middle, .8f, LayersNamed({"Ball"})).size()));
  }

  Ref<Label> _told;
};

}  // namespace

GALLERY_PAGE(Physics, "soccer-ball") {
  Scenery::Meadow(*page.Add<Canvas>(Layer::Backdrop, 1), -60);
  const Rect view = View::Current().area();
  page.At({0, -5.4f}).Add("Ground")->Attach<BoxCollider>(Vec2{view.Width() + 4, 3});
  page.At({0, view.max.y + 1}).Add("Sky")->Attach<BoxCollider>(Vec2{view.Width() + 4, 2});
  for (const float x : {view.min.x - 1, view.max.x + 1}) {
    page.At({x, 0}).Add("Wall")->Attach<BoxCollider>(Vec2{2, view.Height()});
  }

  const Ref<Row> told = page.screen->At(Top).Add<Row>(Theme::plate);
  told->Add<Image>("goal-net", 80);
  page.At({6, -2.6f}).Add<Goal>()->told =
      told->Width(500).Add<Label>("Throw a ball in!", Theme::heading, Align::Start);
  told->Add<Image>("flashlight", 80);
  page.At({-6.5f, .5f}).Add<Lamp>()->told = told->Width(260).Add<Label>("", Theme::heading, Align::Start);

  page.Named("Football").At({-3, 3}).Add<Ball>("soccer-ball");
  page.Named("Basketball").At({-1, 1}).Add<Ball>("basketball");
  page.Named("Volleyball").At({3, 2}).Add<Ball>("volleyball");
  page.At({1, 1}).Add<Glass>();
}

}  // namespace Tandrel
