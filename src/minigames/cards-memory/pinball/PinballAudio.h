#pragma once

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "minigame/ui/MinigameAudio.h"

namespace Tandrel::Pinball {

/// Pinball's sound effects and voice lines.
class PinballAudio : public MinigameAudio {
 public:
  const Ref<SFXAudioEvent> correctAnswer = FindEffect("pinball-right"),
                           wrongAnswer = FindEffect("pinball-wrong"), sideWall = FindEffect("pinball-wall"),
                           grab = FindEffect("pinball-grab"), bubble = FindEffect("pinball-bubble"),
                           netTears = FindEffect("pinball-tear");
  /// The notes of a scale; each pin that the ball hits plays the next.
  const std::vector<Ref<SFXAudioEvent>> pin{FindEffect("pinball-pin-1"), FindEffect("pinball-pin-2"),
                                            FindEffect("pinball-pin-3"), FindEffect("pinball-pin-4"),
                                            FindEffect("pinball-pin-5")};

  const Ref<AudioClip> isThisTheWord = FindClip("pinball.question.1.en-GB"),
                       soundItOut = FindClip("pinball.soundout.1.en-GB");
  /// A short silence, put between clips that are played in a row.
  const Ref<AudioClip> breath = MakeAsset<AudioClip>("Pinball breath", std::vector<float>(2400), 1, 8000);
  /// The tutorial's opening: the line about the tick cup, the line about the cross cup, and the first
  /// question.
  const AudioClips onboardingStart{FindClip("pinball.start.1.en-GB"), FindClip("pinball.start.2.en-GB"),
                                   FindClip("pinball.start.3.en-GB")};
  const Ref<VOXAudioEvent> catchThePearl = FindVoice("pinball.funprompt.1"),
                           keepSliding = FindVoice("pinball.slide.1"),
                           fallThrough = FindVoice("pinball.lost.1"),
                           onboardingFinish = FindVoice("pinball.end.1");
  /// What the tutorial says when that cup is grabbed, one line for each of its rounds.
  const std::vector<Ref<VOXAudioEvent>> tickCupTouched{FindVoice("pinball.tick.1"),
                                                       FindVoice("pinball.tick.2")},
      crossCupTouched{FindVoice("pinball.cross.1"), FindVoice("pinball.cross.2")};
};

}  // namespace Tandrel::Pinball
