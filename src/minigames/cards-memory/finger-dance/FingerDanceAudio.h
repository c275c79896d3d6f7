#pragma once

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "minigame/ui/MinigameAudio.h"

namespace Tandrel::FingerDance {

class Sequence;
class SequenceElement;
class SequenceElementGroup;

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
                           onboardingEnd = FindVoice("fingerdance.end.1"),
                           raceInstructions = FindVoice("fingerdance.racehelp.1"),
                           listeningRaceInstructions = FindVoice("fingerdance.listenhelp.1");

  Event<> onEntrySung;

  /// Once the groups hang still, gives each lantern of the sequence its turn in all of them. Unless they are
  /// to shine, they only stir.
  Routine Sing(Sequence sequence, std::vector<Ref<SequenceElementGroup>> groups, bool shines = true);
  /// The lantern has been touched, and sounds over whatever else does.
  void Echo(const SequenceElement& element);
};

}  // namespace Tandrel::FingerDance
