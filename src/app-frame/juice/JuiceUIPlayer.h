#pragma once

#include "app-frame/juice/JuiceMachine.h"

namespace Zelmor {

/// Plays a machine by itself on its first frame, or when the scene asks for it.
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
