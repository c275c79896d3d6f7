#pragma once

#include "engine/ui/Button.h"

namespace Engine {

/// A round button that also tells when a finger comes down on it and when that finger lifts.
class HoldButton : public IconButton {
 public:
  using IconButton::IconButton;
  Event<> onPressedDown, onPressedUp;

  void OnPointerDown(Pointer& pointer) override {
    IconButton::OnPointerDown(pointer);
    onPressedDown();
  }
  void OnPointerUp(Pointer& pointer) override {
    IconButton::OnPointerUp(pointer);
    onPressedUp();
  }
};

}  // namespace Engine
