#pragma once

#include "engine/core/Component.h"
#include "engine/input/Pointer.h"
#include "foundation/Names.h"

namespace Zelmor {

/// Passes presses of its object on.
class OnPointerDownEvent : public Component, public IPointerHandler {
 public:
  Event<Pointer&> onDoPointerDown;

 private:
  void OnPointerDown(Pointer& pointer) override { onDoPointerDown(pointer); }
};

/// Passes releases of its object on.
class OnPointerUpEvent : public Component, public IPointerHandler {
 public:
  Event<Pointer&> onDoPointerUp;

 private:
  void OnPointerUp(Pointer& pointer) override { onDoPointerUp(pointer); }
};

/// Passes clicks on its object on.
class OnPointerClickEvent : public Component, public IPointerHandler {
 public:
  Event<Pointer&> onDoPointerClick;

 private:
  void OnPointerClick(Pointer& pointer) override { onDoPointerClick(pointer); }
};

}  // namespace Zelmor
