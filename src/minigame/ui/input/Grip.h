#pragma once

#include "engine/input/Pointer.h"
#include "engine/ui/CanvasGroup.h"
#include "foundation/Names.h"

namespace Tandrel {

/// Something that one finger holds at a time. Each hold ends once: with `onUp` or with `onCutOff`.
class Grip : public Component, public IPointerHandler, public ICanvasGroupListener {
 public:
  Event<Pointer&> onDown, onUp;
  Event<Pointer&> onMoved;  ///< In the frame in which the finger moves, wherever it goes.
  /// The hold has ended under the finger: this was closed or switched off, or the app lost the focus.
  Event<Pointer&> onCutOff;

  /// The finger that holds it, or nothing.
  const Ref<Pointer>& pointer() const { return _pointer; }
  bool IsSameAsLastPointer(const Pointer& pointer) const { return !_pointer || _pointer == pointer; }
  bool IsInteractable() const { return Engine::IsInteractable(object()); }
  /// Lets go; the finger has to press anew.
  void CutOff();
  /// A finger that came while this was closed, or was cut off, and has stayed down, counts as a new press.
  void TakeRestingFinger();

 protected:
  void OnFrame() override;

 private:
  void OnPointerDown(Pointer& pointer) final;
  void OnPointerUp(Pointer& pointer) final;
  void OnCanvasGroupChanged() final;
  void OnDisabled() final { CutOff(); }
  void OnAppFocus(bool hasFocus) final;
  void OnAppPause(bool isPaused) final { OnAppFocus(!isPaused); }
  void TellMove();

  Ref<Pointer> _pointer, _resting;
  Vec2 _seen;
};

}  // namespace Tandrel
