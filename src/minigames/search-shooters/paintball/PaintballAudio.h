#pragma once

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "minigame/ui/MinigameAudio.h"

namespace Tandrel::Paintball {

/// What is heard on the lagoon.
class PaintballAudio : public MinigameAudio {
 public:
  const Ref<SFXAudioEvent> bushEnter = FindEffect("paintball-rustle"), bushHit = FindEffect("paintball-bush"),
                           rockEnter = FindEffect("paintball-knock"), rockHit = FindEffect("paintball-rock"),
                           objectHit = FindEffect("paintball-splat"),
                           paintballShoot = FindEffect("paintball-squirt"),
                           giggle = FindEffect("aiming-giggle");
  const Ref<VOXAudioEvent> onboardingStart = FindVoice("paintball.start.1"),
                           onboardingFinish = FindVoice("paintball.finish.1");
};

}  // namespace Tandrel::Paintball
