#pragma once

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "minigame/ui/MinigameAudio.h"

namespace Tandrel::FingerDance {

class Sequence;
class SequenceElement;
class SequenceElementGroup;

/// The sounds of Finger Dance and of the race, and the routine that plays a sequence to the child.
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

  /// Waits until the groups hang still, then plays each entry's sound while its lantern shines in every
  /// group. With `shines` false the lantern only wobbles.
  Routine Sing(Sequence sequence, std::vector<Ref<SequenceElementGroup>> groups, bool shines = true);
  /// Plays a touched lantern's sound as an effect, so that it cuts off no other sound.
  void Echo(const SequenceElement& element);
};

}  // namespace Tandrel::FingerDance
