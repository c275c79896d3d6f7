#include "app-frame/pointer/Draggable.h"

namespace Zelmor {

void Draggable::OnPointerDown(Pointer& pointer) {
  _pressing.push_back(pointer);
  onPointerDownCallback(pointer);
  const bool isTaken = !IsSameAsLastPointer(pointer) && !_pointer->isResting();
  if (!object().activeInHierarchy() || isTaken) return;
  const bool isSecondClick = dragMode == DragMode::Click && isDragging();
  ReleaseDrag();
  if (!isSecondClick) CaptureDrag(pointer);
}

void Draggable::OnPointerUp(Pointer& pointer) {
  if (!std::erase(_pressing, Ref<Pointer>(pointer))) return;
  onPointerUpCallback(pointer);
  if (dragMode == DragMode::ClickAndHold && IsSameAsLastPointer(pointer)) ReleaseDrag();
}

void Draggable::CaptureDrag(Pointer& pointer) {
  _pointer = pointer;
  onCaptureDrag(pointer);
}

void Draggable::ReleaseDrag() {
  if (const Ref<Pointer> pointer = std::exchange(_pointer, nullptr)) onReleaseDrag(*pointer);
}

void Draggable::OnDeactivated() {
  _pointer = nullptr;
  _pressing.clear();
}

void Draggable::OnFrame() {
  if (!isDragging()) return;
  const Vec3 finger = _pointer->worldPosition();
  object().position({finger.x, finger.y, object().position().z});
  onDragging(*_pointer);
}

}  // namespace Zelmor
