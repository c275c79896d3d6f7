#pragma once

#include "minigame/ui/MinigameAudio.h"

namespace Tandrel::WordBuilder {

/// The sounds of the games in which words are built from cards.
class WordBuilderAudio : public MinigameAudio {
 public:
  Ref<SFXAudioEvent> cardSpawn = FindEffect("slide");  ///< A hand is dealt.
  /// The tutorial waits for both.
  Ref<VOXAudioEvent> onOnboardingCorrectRoundVOX, onOnboardingEndVOX;
};

}  // namespace Tandrel::WordBuilder
