#pragma once

#include <array>

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "minigame/ui/MinigameAudio.h"

namespace Tandrel::Snap {

/// Snap's sound effects and voice lines.
class SnapAudio : public MinigameAudio {
 public:
  /// `pairKey` is the tutorial's line that explains a snap in this form: two pictures, or a picture and its
  /// word.
  explicit SnapAudio(const std::string& pairKey)
      : onboardingInstructions{FindVoice("snap.welcome.1"), FindVoice("snap.draw.1"),
                               FindVoice("snap.drawagain.1"), FindVoice(pairKey), FindVoice("snap.end.1")} {}

  const Ref<SFXAudioEvent> cardPick = FindEffect("snap-pick"), cardFlip = FindEffect("snap-flip"),
                           cardSlide = FindEffect("snap-slide"), slap = FindEffect("snap-slap"),
                           pileWon = FindEffect("snap-won"), pileLost = FindEffect("snap-lost");
  const Ref<VOXAudioEvent> gameStart = FindVoice("snap.start.1"), missedSnap = FindVoice("snap.missed.1"),
                           pileBuildUp = FindVoice("snap.bigpile.1"), turnACard = FindVoice("snap.turn.1");
  const std::array<Ref<VOXAudioEvent>, 5> onboardingInstructions;
};

}  // namespace Tandrel::Snap
