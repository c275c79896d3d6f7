#pragma once

#include <optional>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Ref.h"

namespace Engine {

class IDragHandler;
class IPointerHandler;
class Scene;
class SceneObject;

/// A finger on the screen, or the mouse. Each pointer id has one record for the whole run, so whoever keeps
/// it can ask frames later where the finger is now.
class Pointer final : public Object {
 public:
  explicit Pointer(int pointerId, Vec2 position = {}) : pointerId(pointerId), position(position) {}

  const int pointerId;  ///< A small number; 0 is the first finger or the mouse.
  Vec2 position;        ///< In pixels from the screen's lower left corner.
  Vec3 worldPosition() const;

  bool isDown() const { return _isDown; }
  /// Whether it is down only because a finger that slid may yet come back from a bounce.
  bool isLifted() const { return bool(_liftedAt); }
  /// Whether the pointer was pressed in this frame.
  bool wentDown() const;
  double downTime() const { return _downTime; }  ///< When it came down, in real time.
  /// Whether it is further from where it came down than a finger that only rolls. This holds after its
  /// release.
  bool hasSlid() const;
  /// Whether it has slid and hasn't come to rest since.
  bool isSliding() const;
  /// Whether it came down a while ago and hasn't slid, as the thumb that holds the tablet.
  bool isResting() const;
  /// Whether it pressed something on this object or below.
  bool isOn(const SceneObject& object) const;

 private:
  friend class Pointers;

  /// Whether it is further than that, in the world, from a place on the screen.
  bool HasLeft(Vec2 place, float distance) const;

  int64_t _finger = 0;
  bool _isDown = false;
  int _downFrame = -1;
  double _downTime = 0;
  std::optional<double> _liftedAt;  // while it may yet come back
  Vec2 _start, _restingPlace;       // in pixels
  double _movedAt = 0;              // when it left its last resting place
  Ref<Scene> _scene;                // that the last press was in, if it touched anything
  Ref<SceneObject> _touched, _pressed;
  std::vector<Ref<IPointerHandler>> _handlers;
  Ref<IDragHandler> _dragged;
};

/// A component that fingers press. The topmost object under the finger gets the press, or the nearest one
/// above it that has such a component. It gets the release too, wherever the finger is by then and even if it
/// has been switched off, and a click when the finger is still on it.
class IPointerHandler {
 public:
  virtual void OnPointerDown(Pointer&) {}
  virtual void OnPointerUp(Pointer&) {}
  virtual void OnPointerClick(Pointer&) {}

 protected:
  ~IPointerHandler() = default;
};

/// A component that follows a finger which moves on it or on something below. What the finger had pressed
/// there is released without a click.
class IDragHandler {
 public:
  /// When false, the drag goes to the next handler above.
  virtual bool TakesDrags() const { return true; }
  /// `moved` tells how far in the world since the last call.
  virtual void OnDrag(Pointer& pointer, Vec2 moved) = 0;

 protected:
  ~IDragHandler() = default;
};

}  // namespace Engine
