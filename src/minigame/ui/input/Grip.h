#pragma once

#include "engine/input/Pointer.h"
#include "engine/ui/CanvasGroup.h"
#include "foundation/Names.h"

namespace Tandrel {

/// Something that one finger holds at a time. Each hold ends once: with `onUp` or with `onCutOff`. A second
/// finger takes over once the first one lets go, or at once if that is only resting there.
class Grip : public Component, public IPointerHandler, public ICanvasGroupListener {
 public:
  Event<Pointer&> onDown, onUp;
  Event<Pointer&> onMoved;  ///< Raised in each frame in which the finger moves, also outside this object.
  /// The hold has ended with the finger still down: the grip was made non-interactable or switched off,
  /// another finger has taken over, or the app lost the focus.
  Event<Pointer&> onCutOff;

  /// The finger that holds the grip, or nothing.
  const Ref<Pointer>& pointer() const { return _pointer; }
  bool IsSameAsLastPointer(const Pointer& pointer) const { return !_pointer || _pointer == pointer; }
  bool IsInteractable() const { return Engine::IsInteractable(object()); }
  /// Ends the hold with `onCutOff`; the finger has to press again.
  void CutOff();
  /// When the finger that is still down came, in real time; 0 if there is none.
  double restingSince() const { return _fingers.empty() ? 0 : _fingers.back()->downTime(); }
  /// Counts a finger that is still down as a new press, if it came while the grip was not interactable or was
  /// cut off.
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
  void Take(Pointer& pointer);
  void TellMove();

  Ref<Pointer> _pointer;
  std::vector<Ref<Pointer>> _fingers;  // all that are on it, in the order in which they came
  Vec2 _seen;
};

}  // namespace Tandrel
