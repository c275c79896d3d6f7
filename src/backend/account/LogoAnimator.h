#pragma once

#include "backend/account/calls/AccountHandlers.h"

namespace Tandrel {

/// Lets the logo on its object spring up, with a chime.
class LogoAnimator : public Component {
 public:
  Event<> onStartPlaying, onFinishPlaying;

  void Play(Event<> onComplete);
};

/// Plays the logo on the first frame, and holds the screen until a moment after it.
class LogoControllerDelayer : public Component, public FetchUserAPICallSuccessHandler::IDelayer {
 public:
  float delaySeconds = .2f;  ///< Of real time.

 private:
  void OnFirstFrame() override;
};

}  // namespace Tandrel
