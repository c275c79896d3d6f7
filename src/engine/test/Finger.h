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
  /// The point of the world at which a finger touches the target.
  static Vec2 On(const Component& target);

 private:
  const int _number;
  Vec2 _place;
};

}  // namespace Engine
