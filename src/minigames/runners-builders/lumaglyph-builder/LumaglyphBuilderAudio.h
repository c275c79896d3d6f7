#pragma once

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "minigame/ui/MinigameAudio.h"

namespace Tandrel::LumaglyphBuilder {

/// The sounds of the boat, and the lines of the tutorial.
class LumaglyphBuilderAudio : public MinigameAudio {
 public:
  const Ref<SFXAudioEvent> pickup = FindEffect("lumaglyphbuilder-lift"),
                           aboard = FindEffect("lumaglyphbuilder-aboard"),
                           splash = FindEffect("lumaglyphbuilder-splash"),
                           sailOff = FindEffect("lumaglyphbuilder-sail");
  const Ref<VOXAudioEvent> onBoardingStart = FindVoice("lumaglyphbuilder.start.1"),
                           onBoardingInstructions = FindVoice("lumaglyphbuilder.instructions.1"),
                           onBoardingEnd = FindVoice("lumaglyphbuilder.end.1");
};

}  // namespace Tandrel::LumaglyphBuilder
