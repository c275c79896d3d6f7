#pragma once

#include "engine/input/Pointer.h"
#include "literacy/lumaglyph/LumaglyphWordExtractor.h"

namespace Zelmor {

/// Sounds out a touched word of the Lumaglyph on its object: the cues hop one after the other, each with its
/// phoneme's recording. Any other voice that starts interrupts this. A list that can be scrolled from the
/// word has to be let go first.
class SayOnTouch : public Component, public IPointerHandler {
 public:
  Event<std::string> onSoundedOut;  ///< Raised with the written word after its last phoneme.

 private:
  void OnEnabled() override;
  void OnDisabled() override { _isInterrupted = true; }
  void OnPointerDown(Pointer& pointer) override;
  void OnPointerClick(Pointer& pointer) override;
  bool canScroll() const;
  void Say(const Pointer& pointer);
  Routine SoundOut(LumaglyphWord word);

  Ref<LumaglyphWordExtractor> _words = GetOrAttach<LumaglyphWordExtractor>();
  RoutineHandle _sounding;
  bool _isInterrupted = false;
};

}  // namespace Zelmor
