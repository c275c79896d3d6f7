#pragma once

#include <deque>

#include "engine/core/Layers.h"
#include "engine/drawing/Line.h"
#include "engine/input/Pointer.h"
#include "foundation/variables/GenericReference.h"

namespace Tandrel::VadodErorodude {

class RouteManager;

/// The layer of what a route goes around.
inline constexpr char landLayer[] = "Land";

/// A place from which a finger draws a part of the route: the ship, or the end of an earlier drawing. A
/// finger that only rests on it draws nothing, and keeps no other one from drawing.
class Waypoint : public Component, public IDragHandler {
 public:
  static constexpr float distanceBetweenPoints = 1;

  explicit Waypoint(float touchRadius = 1);

  Ref<RouteManager> routeManager;
  std::deque<Vec2> pointsQueue;  ///< Those that the ship hasn't reached yet.

  /// Switching it off ends a drawing where the finger is.
  void isEnabled(bool value);
  const Ref<Waypoint>& nextWaypoint() const { return _nextWaypoint; }
  /// Takes away what was drawn from here, and all that follows it.
  void ClearPath();

 private:
  void OnDrag(Pointer& finger, Vec2 moved) override;
  void OnFrame() override;
  void StartDrawPath(Pointer& finger);
  void DrawPath();
  void DrawTo(Vec2 place);
  void LetGo();
  void EndDrawPath(Vec2 place);
  Vec2 PlaceInWaters() const;
  Vec2 lastPoint() const { return pointsQueue.empty() ? object().position().xy() : pointsQueue.back(); }

  Ref<Waypoint> _nextWaypoint;
  Ref<Pointer> _finger;  // while it draws
  Vec2 _fingerPlace;     // on the screen
  double _downTime = 0;  // when it came down
  bool _isEnabled = true;
};

/// The route is the chain of waypoints that begins at the root, each with the points drawn from it.
class RouteManager : public Component {
 public:
  Ref<Waypoint> rootWaypoint;
  Ref<Waypoint> waypointEnd;  ///< The template of what stands at the end of each drawing.
  Rect waters;                ///< No point lies outside.
  Vec2 checkpoint;            ///< A drawing that ends a little short of it goes on to it.
  bool isDrawingRoute = false;
  double lastPress = 0;  ///< When the finger that drew last came down.

  Event<> onStartedCreatingRoute, onContinuedCreatingRoute, onStoppedCreatingRoute;

  void EnableDrawingRoute() { AllowDrawing(true); }
  void DisableDrawingRoute() { AllowDrawing(false); }
  void ClearRoute() { rootWaypoint->ClearPath(); }

  std::optional<Vec2> TryPeekNextPoint() const;
  void DequeuePoint();
  std::vector<Vec2> routePoints() const;
  Ref<Waypoint> lastWaypoint() const;

 private:
  void OnCreate() override { rootWaypoint->routeManager = this; }
  void AllowDrawing(bool value);
  Ref<Waypoint> FirstWithPoints() const;
};

/// Shows what is left of the route of the manager on its object.
class RouteLineRenderer : public Component {
 public:
  RouteLineRenderer();

 private:
  void OnLateFrame() override;

  const Ref<Line> _edge = Add<Line>(.42f), _line = Add<Line>(.2f);
};

/// Takes its object along the route, facing the next point with its right side.
class RouteNavigator : public Component {
 public:
  static constexpr float distanceThreshold = 1;

  Ref<RouteManager> routeManager;
  FloatReference speed = 1;

  Event<> onStartedMoving, onPausedMoving, onResumedMoving, onStoppedMoving;

  bool isMoving() const { return _isMoving; }
  void StartMoving() { Become(true, onStartedMoving); }
  void ResumeMoving() { Become(true, onResumedMoving); }
  void PauseMoving() { Become(false, onPausedMoving); }
  void StopMoving() { Become(false, onStoppedMoving); }

 private:
  void OnPhysicsStep() override;
  void Become(bool isMoving, const Event<>& event);

  bool _isMoving = false;
};

/// Turns an object so that its right side looks that way.
void Face(SceneObject& object, Vec2 way);

}  // namespace Tandrel::VadodErorodude
