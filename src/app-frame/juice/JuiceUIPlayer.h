#pragma once

#include "app-frame/juice/JuiceMachine.h"

namespace Zelmor {

/// Plays its JuiceMachine with revert: on the first frame, or when `PlayAnimation` is called.
class JuiceUIPlayer : public Component {
 public:
  bool playOnStart = false;
  JuiceMachine animate{*this};

  void PlayAnimation() { animate.Play(true); }

 private:
  void OnFirstFrame() override {
    if (playOnStart) PlayAnimation();
  }
};

}  // namespace Zelmor
