#pragma once

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "minigame/models/MinigameFlow.h"
#include "minigame/ui/MinigameAudio.h"

namespace Tandrel::VadodErorodude {

/// The sea, the sailing ship, and the tutorial's lines.
class VadodErorodudeAudio : public MinigameAudio {
 public:
  const Ref<VOXAudioEvent> onboardingWelcome = FindVoice("vadod.welcome.1"),
                           onboardingIntroduction = FindVoice("vadod.introduction.1"),
                           onboardingDrawRouteIntro = FindVoice("vadod.draw.1"),
                           onboardingIslandNotVisible = FindVoice("vadod.far.1"),
                           onboardingStartSailingInstruction = FindVoice("vadod.sail.1"),
                           onboardingStopSailingInstruction = FindVoice("vadod.stop.1"),
                           onboardingPartTwoInstruction = FindVoice("vadod.next.1"),
                           onboardingFinish = FindVoice("vadod.end.1");
  const Ref<SFXAudioEvent> bump = FindEffect("vadod-bump"), bell = FindEffect("vadod-bell"),
                           buoy = FindEffect("vadod-buoy");
  float sfxFadeOutDurationSeconds = .8f;

  void PlaySailingSFX();
  void PauseSailingSFX();
  void StopSailingSFX();

 private:
  /// Each has a layer to itself, so that its fade touches no other effect.
  struct SailingSound {
    Ref<SFXAudioEvent> event;
    int layer;
    RoutineHandle fade;
  };

  void OnEnableModule() override;

  Needs<MinigameFlow> _flow{*this};
  std::array<SailingSound, 2> _sailingSounds{{{FindEffect("vadod-waves"), 1}, {FindEffect("vadod-sail"), 2}}};
};

}  // namespace Tandrel::VadodErorodude
