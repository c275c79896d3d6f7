#include "minigames/runners-builders/island-hop/Route.h"

#include "engine/core/MoveTowards.h"
#include "engine/core/Template.h"
#include "engine/core/Time.h"
#include "engine/drawing/View.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "minigame/framework/motion/Movers.h"
#include "minigames/runners-builders/island-hop/Archipelago.h"

namespace Tandrel::VadodErorodude {

/// The island under this place or just beside it, if any.
static Ref<Island> IslandAt(Vec2 place) {
  constexpr float distanceFromLand = .5f;
  const auto land = Physics::OverlapCircle(place, distanceFromLand, LayersNamed({landLayer}));
  return land.empty() ? nullptr : land.front()->Get<Island>();
}

void Face(SceneObject& object, Vec2 way) {
  if (way != Vec2()) object.angles({0, 0, std::atan2(way.y, way.x) * 180 / pi});
}

Waypoint::Waypoint(float touchRadius) {
  Attach<CircleCollider>(touchRadius)->isTrigger = true;
  Attach<SortingGroup>(Layer::Field, 11);
}

void Waypoint::isEnabled(bool value) {
  _isEnabled = value;
  if (!value) LetGo();
}

// Of several fingers the one that came down last draws, so a thumb that slides takes no line away.
void Waypoint::OnDrag(Pointer& finger, Vec2) {
  const bool isLatest = finger.downTime() > routeManager->lastPress;
  if (_isEnabled && isLatest && _finger != Ref(&finger) && finger.hasSlid()) StartDrawPath(finger);
}

void Waypoint::StartDrawPath(Pointer& finger) {
  ClearPath();
  _finger = finger;
  _fingerPlace = finger.position;
  _downTime = finger.downTime();
  routeManager->isDrawingRoute = true;
  routeManager->lastPress = _downTime;
  routeManager->onStartedCreatingRoute();
}

// Another press of the same finger may already stand elsewhere, so its place is kept from frame to frame.
void Waypoint::OnFrame() {
  if (!_finger) return;
  if (!_finger->isDown() || _finger->downTime() != _downTime) return LetGo();
  _fingerPlace = _finger->position;
  DrawPath();
}

Vec2 Waypoint::PlaceInWaters() const {
  return Nearest(routeManager->waters, View::Current().ToWorld(_fingerPlace));
}

// Who lets go on an island means its port. Who lets go just short of the next islands means them: from
// further on they are all in view, with none under a button.
void Waypoint::LetGo() {
  constexpr float shortOfCheckpoint = 4;
  if (!_finger) return;
  DrawPath();
  Vec2 place = PlaceInWaters();
  const float left = routeManager->checkpoint.x - place.x;
  if (const Ref<Island> island = IslandAt(place)) {
    const bool isOpen = island->port->isActiveAndEnabled();
    if (isOpen) DrawTo(island->port->object().position().xy());
    place = lastPoint();
  } else if (!pointsQueue.empty() && left > 0 && left < shortOfCheckpoint) {
    DrawTo(routeManager->checkpoint);
    place = lastPoint();
  }
  EndDrawPath(place);
}

// While the finger is over land the line waits for it to come out again.
void Waypoint::DrawPath() {
  const Vec2 place = PlaceInWaters();
  if (Length(place - lastPoint()) < distanceBetweenPoints || IslandAt(place)) return;
  DrawTo(place);
  routeManager->onContinuedCreatingRoute();
}

/// Leads past the islands on the way, on the side where the screen has more water.
void Waypoint::DrawTo(Vec2 place) {
  constexpr float clearance = .9f;
  Ref<Collider> passed;
  while (const RayHit shore = Physics::LineCast(lastPoint(), place, LayersNamed({landLayer}))) {
    if (std::exchange(passed, shore.collider) == shore.collider) break;
    const Rect land = passed->bounds();
    const bool isAbove = land.Centre().y > routeManager->waters.Centre().y;
    pointsQueue.push_back({land.Centre().x, isAbove ? land.min.y - clearance : land.max.y + clearance});
  }
  pointsQueue.push_back(place);
}

void Waypoint::EndDrawPath(Vec2 place) {
  _finger = nullptr;
  routeManager->isDrawingRoute = false;
  if (!pointsQueue.empty()) {
    pointsQueue.back() = place;
    _nextWaypoint = Copy<Waypoint>(routeManager->waypointEnd, routeManager->object(), [&](Waypoint& end) {
      end.object().position(place);
      end.routeManager = routeManager;
    });
  }
  routeManager->onStoppedCreatingRoute();
}

void Waypoint::ClearPath() {
  if (std::exchange(_finger, nullptr)) routeManager->isDrawingRoute = false;
  pointsQueue.clear();
  if (const Ref<Waypoint> next = std::exchange(_nextWaypoint, nullptr)) {
    next->ClearPath();
    next->object().Destroy();
  }
}

void RouteManager::AllowDrawing(bool value) {
  for (Ref<Waypoint> each = rootWaypoint; each; each = each->nextWaypoint()) each->isEnabled(value);
}

Ref<Waypoint> RouteManager::FirstWithPoints() const {
  Ref<Waypoint> each = rootWaypoint;
  while (each && each->pointsQueue.empty()) each = each->nextWaypoint();
  return each;
}

Ref<Waypoint> RouteManager::lastWaypoint() const {
  Ref<Waypoint> each = rootWaypoint;
  while (each->nextWaypoint()) each = each->nextWaypoint();
  return each;
}

std::optional<Vec2> RouteManager::TryPeekNextPoint() const {
  const Ref<Waypoint> first = FirstWithPoints();
  return first ? std::optional(first->pointsQueue.front()) : std::nullopt;
}

void RouteManager::DequeuePoint() {
  if (const Ref<Waypoint> first = FirstWithPoints()) first->pointsQueue.pop_front();
}

std::vector<Vec2> RouteManager::routePoints() const {
  std::vector<Vec2> points;
  for (Ref<Waypoint> each = rootWaypoint; each; each = each->nextWaypoint())
    points.insert(points.end(), each->pointsQueue.begin(), each->pointsQueue.end());
  return points;
}

RouteLineRenderer::RouteLineRenderer() {
  _edge->color = 0x2490A2_rgb;
  _line->color = 0xFFE27A_rgb;
  _edge->order = _line->order = 4;
  _edge->takesTouch = _line->takesTouch = false;
}

void RouteLineRenderer::OnLateFrame() {
  const RouteManager& route = *Get<RouteManager>();
  std::vector<Vec2> points = route.routePoints();
  if (!points.empty()) {
    points.insert(points.begin(), route.rootWaypoint->object().position().xy());
    if (!route.isDrawingRoute && route.rootWaypoint->nextWaypoint())
      points.push_back(route.lastWaypoint()->object().position().xy());
  }
  _edge->points = _line->points = points;
}

void RouteNavigator::Become(bool isMoving, const Event<>& event) {
  _isMoving = isMoving;
  event();
}

void RouteNavigator::OnPhysicsStep() {
  if (!_isMoving) return;
  const std::optional<Vec2> point = routeManager->TryPeekNextPoint();
  if (!point) return StopMoving();
  const Vec2 place = MoveTowards(object().position(), *point, speed * Time::fixedDelta).xy();
  object().position(place);
  Face(object(), *point - place);
  if (Length(*point - place) <= distanceThreshold) routeManager->DequeuePoint();
}

}  // namespace Tandrel::VadodErorodude
