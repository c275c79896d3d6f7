#include "backend/account/LogoAnimator.h"

#include "app-frame/audio/AudioChannel.h"
#include "engine/ui/Theme.h"

namespace Tandrel {

void LogoAnimator::Play(Event<> onComplete) {
  onStartPlaying();
  AudioChannel::Play(FindEffect("logo"));
  const Vec3 size = object().localScale();
  Animate({.seconds = 2 * Theme::pop.seconds,
           .ease = Theme::pop.ease,
           .step = [=, this](float share) { object().localScale(size * std::lerp(.6f, 1.f, share)); },
           .onComplete =
               [=, this] {
                 onComplete();
                 onFinishPlaying();
               },
           .isRealTime = true});
}

void LogoControllerDelayer::OnFirstFrame() {
  Get<LogoAnimator>()->Play(
      {this, [this] { After(RealSeconds(delaySeconds), [this] { onDelayerCompleted(); }); }});
}

}  // namespace Tandrel
