#pragma once

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "minigame/ui/MinigameAudio.h"

namespace Tandrel::SuperSearch {

/// What is heard under the night sky.
class SuperSearchAudio : public MinigameAudio {
 public:
  const Ref<SFXAudioEvent> correctObjectSelected = FindEffect("search-found");
  const Ref<VOXAudioEvent> onBoardingInstruction = FindVoice("search.start.1"),
                           onBoardingFinish = FindVoice("search.finish.1");
};

/// Adds the lines of the tutorial about the first sound of "sun".
class SoundSearchMinigameAudio : public SuperSearchAudio {
 public:
  const Ref<VOXAudioEvent> welcome = FindVoice("search.sound-welcome.1"),
                           onboardingQuestion = FindVoice("search.sound-question.1"),
                           onboardingFinish = FindVoice("search.sound-finish.1"),
                           onboardingMiss = FindVoice("search.sound-miss.1"),
                           onboardingCloseMiss = FindVoice("search.sound-close.1");
};

}  // namespace Tandrel::SuperSearch
