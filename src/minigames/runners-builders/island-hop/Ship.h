#pragma once

#include "engine/physics/Collider.h"
#include "minigame/models/rounds/GameElement.h"
#include "minigames/runners-builders/island-hop/Route.h"

namespace Engine {
class Particles;
}

namespace Tandrel::VadodErorodude {

/// The ship from above. Its bow feels ports and obstacles, since it stops short of its route's end.
class Ship : public Component {
 public:
  Ship();

  const Ref<RouteNavigator> routeNavigator = Attach<RouteNavigator>();
  const Ref<Waypoint> waypoint = Add<Waypoint>(1.5f);
  /// While the game holds it still, lying in a port is no docking.
  bool isHeld = false;
  /// Where the child wants it to be. A ship that only happens to lie in a port hasn't docked.
  Vec2 destination;

  Event<GameElementRef> onShipDocked;  ///< Once, until it has left that port.
  Event<> onShipCollided;              ///< Obstacles then count no more, until it is made vulnerable again.

  bool isMoving() const { return routeNavigator->isMoving(); }
  Vec2 bow() const { return Get<Collider>()->bounds().Centre(); }
  void EnableVulnerabilityOnDelay(float delaySeconds);

 private:
  void OnEnabled() override;
  void OnLateFrame() override;
  void OnTriggerStay(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

  Ref<SceneObject> _hull;
  Ref<Particles> _foam;
  float _hullDegrees = 0;
  bool _couldDock = true, _isVulnerable = true;
};

}  // namespace Tandrel::VadodErorodude
