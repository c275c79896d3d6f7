#pragma once

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "minigame/models/MinigameFlow.h"
#include "minigame/ui/MinigameAudio.h"
#include "minigames/cards-memory/fishing/FishingRod.h"

namespace Tandrel::Fishing {

/// Fishing's sounds. This module itself plays the sea's ambience and the effects for the rod's events.
class FishingAudio : public MinigameAudio {
 public:
  const Ref<SFXAudioEvent> boatMovementSFX = FindEffect("fishing-boat"),
                           rodCastSFX = FindEffect("fishing-cast"), rodReelSFX = FindEffect("fishing-reel"),
                           rodCatchSFX = FindEffect("fishing-catch");
  const Ref<VOXAudioEvent> keepSliding = FindVoice("fishing.slide.1");
  Ref<VOXAudioEvent> onBoardingStartVOX, onBoardingInstructionsVOX, onBoardingEndVOX;

 private:
  void OnEnableModule() override;

  Needs<MinigameFlow> _flow{*this};
  Needs<FishingRod> _rod{*this};
};

}  // namespace Tandrel::Fishing
