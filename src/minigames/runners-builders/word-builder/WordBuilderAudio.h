#pragma once

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "minigame/ui/MinigameAudio.h"

namespace Tandrel::WordBuilder {

/// The sounds of the games in which words are built from cards.
class WordBuilderAudio : public MinigameAudio {
 public:
  const Ref<SFXAudioEvent> cardSpawn = FindEffect("wordbuilder-deal"),
                           cardPegged = FindEffect("wordbuilder-peg"),
                           giggle = FindEffect("wordbuilder-giggle"), wind = FindEffect("wordbuilder-wind");
  /// The tutorial waits for both.
  const Ref<VOXAudioEvent> onOnboardingCorrectRoundVOX = FindVoice("wordbuilder.next.1"),
                           onOnboardingEndVOX = FindVoice("wordbuilder.end.1");
};

}  // namespace Tandrel::WordBuilder
