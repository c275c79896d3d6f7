#pragma once

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "minigame/ui/MinigameAudio.h"

namespace Tandrel::ZiduZezudor {

/// The mole game's voice lines and sound effects.
class ZiduZezudorAudio : public MinigameAudio {
 public:
  const Ref<VOXAudioEvent> onboardingStart = FindVoice("moles.start.1"),
                           onboardingInstruction = FindVoice("moles.instruction.1"),
                           onboardingCorrectAffirmation = FindVoice("moles.correct.1"),
                           onboardingTimeoutInstruction = FindVoice("moles.reminder.1"),
                           onboardingFinish = FindVoice("moles.finish.1"),
                           prompt = FindVoice("moles.prompt.1"), gameEnd = FindVoice("moles.end.1");
  const Ref<SFXAudioEvent> clubHitAngryMole = FindEffect("moles-angry"),
                           clubHitHappyMole = FindEffect("moles-happy"),
                           clubHitGround = FindEffect("moles-ground"),
                           burrowMovement = FindEffect("moles-burrow"), streak = FindEffect("moles-streak"),
                           firework = FindEffect("firework");
};

}  // namespace Tandrel::ZiduZezudor
