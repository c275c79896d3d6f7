#pragma once

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "minigame/ui/MinigameAudio.h"

namespace Tandrel::Rizi {

/// Egg Bounce's sound effects and voice lines.
class RiziAudio : public MinigameAudio {
 public:
  const Ref<SFXAudioEvent> caveHit = FindEffect("rizi-cave"), eggHit = FindEffect("rizi-egg"),
                           paddleHit = FindEffect("rizi-paddle"), launch = FindEffect("rizi-launch");
  /// The praise after a round with few, several or many paddle hits.
  const Ref<VOXAudioEvent> lowAffirmation = FindVoice("rizi.low.1"),
                           mediumAffirmation = FindVoice("rizi.medium.1"),
                           highAffirmation = FindVoice("rizi.high.1");
  Ref<VOXAudioEvent> prompt = FindVoice("rizi.prompt.1");
  /// The tutorial's lines: one at the start, one at the launch, one about sliding, and then one for each
  /// paddle hit.
  std::vector<Ref<VOXAudioEvent>> onboardingInstructions{
      FindVoice("rizi.start.1"), FindVoice("rizi.launched.1"), FindVoice("rizi.slide.1"),
      FindVoice("rizi.again.1"), FindVoice("rizi.end.1")};
};

}  // namespace Tandrel::Rizi
