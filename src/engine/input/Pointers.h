#pragma once

#include <string>

#include "engine/core/Math.h"
#include "engine/core/Ref.h"

namespace Engine {

class Button;
class Component;
class TextField;

/// Fingers, mouse and keys, as the app feels them. What arrives between two frames waits for the next one.
class Pointers {
 public:
  static Pointers& Current();

  void Press(Vec2 world);
  void Release(Vec2 world);
  void Focus(TextField* field);
  void Type(const std::string& text);
  void Erase();

  /// A press and a release in the middle of something, a frame apart.
  static void Tap(const Component& target);

 private:
  Ref<Button> _pressed;
  Ref<TextField> _focused;
};

}  // namespace Engine
