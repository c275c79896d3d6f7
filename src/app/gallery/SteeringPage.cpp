#include "app-frame/pointer/Draggable.h"
#include "app/gallery/Playground.h"
#include "engine/drawing/Sprite.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Toggle.h"
#include "minigame/framework/motion/SimpleAI.h"
#include "minigame/framework/motion/StateController.h"

using namespace Tandrel;
using namespace PluggableFiniteStateMachine;

static const AssetOf<State> atAnchor("At anchor", [](State& state) {
  state.actions = {IdleAction};
  state.transitions = {{CoinFlipDecision, AssetOf<State>("On patrol")}};
});
static const AssetOf<State> onPatrol("On patrol", [](State& state) {
  state.actions = {PatrolAction};
  state.transitions = {{[](StateController& ship) { return ship.CheckIfCountdownElapsed(25); }, atAnchor}};
});

namespace {

/// An agent that turns towards its destination.
class Whale : public SimpleAIAgent2D {
 public:
  Whale() { Attach<Sprite>("whale-above", 1.3f)->takesTouch = false; }

 private:
  void OnFrame() override {
    const Vec2 way = destination - object().position().xy();
    if (state == State::Move && Length(way) > .2f)
      object().angles({0, 0, std::atan2(way.y, way.x) * 180 / pi});
  }
};

}  // namespace

GALLERY_PAGE(Steering, "ships-wheel") {
  const Ref<Playground> sea = Playground::Lay(page, "sea-above", "Drag the rocks. Tap to call the whale");
  const Ref<Whale> whale = page.At({-4.5f, 0}).Add<Whale>();
  sea->onPressed += {whale, [=](Vec3 place) { whale->Move(place); }};

  for (const Vec3 place : {Vec3{-1, .4f}, Vec3{2.5f, -.4f}}) {
    const Ref<Sprite> rocks = page.At(place).Add<Sprite>("rocks-above", 2.2f);
    rocks->Attach<CircleCollider>(.9f);
    rocks->Attach<Draggable>();
  }

  const Ref<StateController> ship = page.At({-6, 1.6f}).Add<StateController>();
  ship->Attach<Sprite>("ship-above", 1.1f)->order = 1;
  const Ref<SimpleAISteeringBehaviour2D> helm = ship->Attach<SimpleAISteeringBehaviour2D>();
  helm->movementSpeed = 2;
  helm->raycastLength = 3.5f;
  helm->destinationThreshold = 1.8f;
  for (const Vec3 place : {Vec3{6.5f, 1.8f}, Vec3{6.5f, -1.8f}, Vec3{-6.5f, -1.8f}, Vec3{-6.5f, 1.8f}}) {
    ship->waypoints.push_back(page.At(place).Add<Sprite>("lifebuoy", .7f)->object());
  }
  ship->currentState = onPatrol;
  ship->isActive(true);

  sea->controls->Add<Toggle>("On duty", true)->onValueChanged +=
      {ship, [=](bool isOn) { ship->isActive(isOn); }};
  const Ref<Label> told = sea->controls->Width(240).Add<Label>("", Theme::body);
  told->Animate(
      {.seconds = 1, .step = [=](float) { told->text(ship->currentState->name()); }, .repeats = -1});
}
