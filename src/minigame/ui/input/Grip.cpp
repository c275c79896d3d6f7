#include "minigame/ui/input/Grip.h"

namespace Tandrel {

void Grip::CutOff() {
  if (const Ref<Pointer> pointer = std::exchange(_pointer, nullptr)) onCutOff(*pointer);
}

void Grip::TakeRestingFinger() {
  if (_resting && isActiveAndEnabled()) OnPointerDown(*_resting);
}

void Grip::OnPointerDown(Pointer& pointer) {
  if (_pointer == pointer) return;
  _resting = pointer;
  if (_pointer && !_pointer->isResting()) return;
  CutOff();
  if (!IsInteractable()) return;
  _pointer = pointer;
  _seen = pointer.position;
  onDown(pointer);
}

void Grip::OnPointerUp(Pointer& pointer) {
  if (_resting == pointer) _resting = _pointer == pointer ? nullptr : _pointer;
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
