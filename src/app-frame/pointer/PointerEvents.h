#pragma once

#include "engine/core/Component.h"
#include "engine/input/Pointer.h"
#include "foundation/Names.h"

namespace Zelmor {

/// Raises an event when its object is pressed.
class OnPointerDownEvent : public Component, public IPointerHandler {
 public:
  Event<Pointer&> onDoPointerDown;

 private:
  void OnPointerDown(Pointer& pointer) override { onDoPointerDown(pointer); }
};

/// Raises an event when a press on its object is released.
class OnPointerUpEvent : public Component, public IPointerHandler {
 public:
  Event<Pointer&> onDoPointerUp;

 private:
  void OnPointerUp(Pointer& pointer) override { onDoPointerUp(pointer); }
};

/// Raises an event when its object is clicked.
class OnPointerClickEvent : public Component, public IPointerHandler {
 public:
  Event<Pointer&> onDoPointerClick;

 private:
  void OnPointerClick(Pointer& pointer) override { onDoPointerClick(pointer); }
};

}  // namespace Zelmor
