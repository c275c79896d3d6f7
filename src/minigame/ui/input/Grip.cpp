#include "minigame/ui/input/Grip.h"

namespace Tandrel {

void Grip::CutOff() {
  if (const Ref<Pointer> pointer = std::exchange(_pointer, nullptr)) onCutOff(*pointer);
}

void Grip::TakeRestingFinger() {
  if (!_fingers.empty() && isActiveAndEnabled()) Take(*_fingers.back());
}

void Grip::OnPointerDown(Pointer& pointer) {
  _fingers.push_back(pointer);
  Take(pointer);
}

void Grip::Take(Pointer& pointer) {
  if (_pointer == pointer || (_pointer && !_pointer->isResting())) return;
  CutOff();
  if (!IsInteractable()) return;
  _pointer = pointer;
  _seen = pointer.position;
  onDown(pointer);
}

void Grip::OnPointerUp(Pointer& pointer) {
  std::erase(_fingers, Ref<Pointer>(pointer));
  if (_pointer == pointer) TellMove();
  if (_pointer != pointer) return;
  _pointer = nullptr;
  onUp(pointer);
  TakeRestingFinger();  // which has come meanwhile
}

void Grip::OnFrame() {
  if (_pointer) TellMove();
}

void Grip::TellMove() {
  if (std::exchange(_seen, _pointer->position) != _pointer->position) onMoved(*_pointer);
}

void Grip::OnCanvasGroupChanged() {
  if (!IsInteractable()) CutOff();
}

void Grip::OnAppFocus(bool hasFocus) {
  if (!hasFocus) CutOff();
}

}  // namespace Tandrel
