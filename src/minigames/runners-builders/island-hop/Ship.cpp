#include "minigames/runners-builders/island-hop/Ship.h"

#include "engine/core/Time.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/Sprite.h"
#include "minigames/runners-builders/island-hop/Archipelago.h"

namespace Tandrel::VadodErorodude {

static const ParticleStyle wake{.colors = {white.Alpha(.75f)},
                                .size = .2f,
                                .growth = 2.4f,
                                .count = 26,
                                .isEndless = true,
                                .life = 1.5f,
                                .speed = .35f};

Ship::Ship() {
  Attach<CircleCollider>(.45f, Vec2(.9f, 0))->isTrigger = true;
  const auto hull = Add<Sprite>("ship-above", 1.5f);
  hull->order = 9;
  hull->takesTouch = false;
  _hull = hull->object();
  _foam = hull->At({-1.1f, 0}).Add<Particles>(wake);
  _foam->order = 3;
}

void Ship::OnEnabled() {
  for (Event<>* event : {&routeNavigator->onStartedMoving, &routeNavigator->onResumedMoving})
    Listen(*event, [this] { _foam->Play(); });
  for (Event<>* event : {&routeNavigator->onPausedMoving, &routeNavigator->onStoppedMoving})
    Listen(*event, [this] { _foam->Stop(); });
}

// The ship faces each new point at once. Its drawing swings after it, or it would jerk along the route.
void Ship::OnLateFrame() {
  constexpr float swingPerSecond = 9;
  const float behind = std::remainder(object().angles().z - _hullDegrees, 360.f);
  _hullDegrees += behind * std::min(1.f, swingPerSecond * Time::delta());
  _hull->angles({0, 0, _hullDegrees});
}

void Ship::OnTriggerStay(Collider& other) {
  if (const Ref<IslandPort> port = other.Get<IslandPort>()) {
    const bool isMeant = port->Contains(destination);
    if (!isMoving() && !isHeld && isMeant && std::exchange(_couldDock, false))
      onShipDocked(port->GetIslandGameElement());
  } else if (other.Get<Obstacle>() && std::exchange(_isVulnerable, false)) {
    onShipCollided();
  }
}

void Ship::OnTriggerExit(Collider& other) {
  if (other.Get<IslandPort>()) _couldDock = true;
}

void Ship::EnableVulnerabilityOnDelay(float delaySeconds) {
  After(delaySeconds, [this] { _isVulnerable = true; });
}

}  // namespace Tandrel::VadodErorodude
