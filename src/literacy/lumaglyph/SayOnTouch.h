#pragma once

#include "engine/input/Pointer.h"
#include "literacy/lumaglyph/LumaglyphWordExtractor.h"

namespace Zelmor {

/// For the Lumaglyph on its object: touch one of its words, and its friends hop one after the other, each
/// with its sound. They stop when anybody else speaks.
class SayOnTouch : public Component, public IPointerHandler {
 public:
  Event<std::string> onSoundedOut;  ///< The word as it is written, after its last sound.

 private:
  void OnEnabled() override;
  void OnDisabled() override { _isInterrupted = true; }
  void OnPointerClick(Pointer& pointer) override;
  Routine SoundOut(LumaglyphWord word);

  Ref<LumaglyphWordExtractor> _words = GetOrAttach<LumaglyphWordExtractor>();
  RoutineHandle _sounding;
  bool _isInterrupted = false;
};

}  // namespace Zelmor
