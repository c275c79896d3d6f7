#pragma once

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "minigame/ui/MinigameAudio.h"

namespace Tandrel::FingerDance {

class SequenceElement;

/// What is heard in the finger dance, alone or for two.
class FingerDanceAudio : public MinigameAudio {
 public:
  const Ref<SFXAudioEvent> correctSequence = FindEffect("lantern-right"),
                           wrongSequence = FindEffect("lantern-wobble"),
                           completeSequence = FindEffect("dance-complete");
  const Ref<VOXAudioEvent> onboardingStart = FindVoice("fingerdance.start.1"),
                           onboardingInstructions = FindVoice("fingerdance.watch.1"),
                           onboardingPostPromptInstructions = FindVoice("fingerdance.yourturn.1"),
                           onboardingError = FindVoice("fingerdance.again.1"),
                           onboardingEnd = FindVoice("fingerdance.end.1");

  /// The lantern has its turn in the sequence, which the puffin sings.
  void Sing(const SequenceElement& element);
  /// It has been touched, and sounds over whatever else does.
  void Echo(const SequenceElement& element);
};

}  // namespace Tandrel::FingerDance
