#pragma once

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "minigame/ui/MinigameAudio.h"

namespace Tandrel::RabbitRun {

/// What is heard along the coast.
class RabbitRunAudio : public MinigameAudio {
 public:
  const Ref<VOXAudioEvent> onboardingStart = FindVoice("rabbitrun.welcome.1"),
                           jumpInstruction = FindVoice("rabbitrun.jump.1"),
                           jumpRepeat = FindVoice("rabbitrun.jump.2"),
                           jumpSuccess = FindVoice("rabbitrun.jumped.1"),
                           carrotInstruction = FindVoice("rabbitrun.carrot.1"),
                           carrotRepeat = FindVoice("rabbitrun.carrot.2"),
                           carrotSuccess = FindVoice("rabbitrun.caught.1"),
                           onboardingFinish = FindVoice("rabbitrun.ready.1"),
                           prompt = FindVoice("rabbitrun.prompt.1"), gameEnd = FindVoice("rabbitrun.end.1"),
                           gameEndForTwo = FindVoice("rabbitrun.twoend.1");
  const Ref<SFXAudioEvent> jump = FindEffect("rabbitrun-jump"), land = FindEffect("rabbitrun-land"),
                           slide = FindEffect("rabbitrun-slide"),
                           knockback = FindEffect("rabbitrun-knockback"), step = FindEffect("rabbitrun-step"),
                           carrot = FindEffect("rabbitrun-carrot"),
                           carrotBag = FindEffect("rabbitrun-bundle"),
                           obstacle = FindEffect("rabbitrun-shell");
};

}  // namespace Tandrel::RabbitRun
