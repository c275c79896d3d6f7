#pragma once

#include "engine/core/Component.h"
#include "engine/input/Pointer.h"
#include "foundation/Names.h"

namespace Zelmor {

/// Lets a finger drag its object. A second one takes over only from one that rests. Deactivating the object
/// ends the drag without `onReleaseDrag`; if only the component is disabled, the release still comes.
class Draggable : public Component, public IPointerHandler {
 public:
  enum class DragMode {
    ClickAndHold,  ///< While the finger is down.
    Click,         ///< From one press to the next.
  };
  DragMode dragMode = DragMode::ClickAndHold;

  Event<Pointer&> onPointerDownCallback, onPointerUpCallback;
  Event<Pointer&> onCaptureDrag, onDragging, onReleaseDrag;

  bool isDragging() const { return bool(_pointer); }
  void CaptureDrag(Pointer& pointer);
  void ReleaseDrag();
  /// True unless another pointer is dragging the object.
  bool IsSameAsLastPointer(const Pointer& pointer) const { return !_pointer || _pointer == pointer; }

 private:
  void OnPointerDown(Pointer& pointer) override;
  void OnPointerUp(Pointer& pointer) override;
  void OnFrame() override;
  void OnDeactivated() override;

  Ref<Pointer> _pointer;
  std::vector<Ref<Pointer>> _pressing;
};

}  // namespace Zelmor
