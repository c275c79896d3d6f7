#pragma once

#include "engine/core/Component.h"

namespace Engine {

/// A scripted finger. Each thing it does is felt in a frame of its own.
class Finger {
 public:
  explicit Finger(int number = 0) : _number(number) {}

  void Press(const Component& target);
  void Press(Vec2 world);
  void MoveTo(Vec2 world);
  void Release();

  /// A press and a release, a frame apart.
  static void Tap(const Component& target) { Tap(On(target)); }
  static void Tap(Vec2 world);
  /// The point of the world at which a finger touches the target.
  static Vec2 On(const Component& target);
  /// The component that shows this text or picture, or whose object has this name. One that a finger can
  /// reach is preferred.
  static Ref<Component> Find(const std::string& look);

 private:
  const int _number;
  Vec2 _place;
};

}  // namespace Engine
