#pragma once

#include "app-frame/audio/AudioSelector.h"
#include "app-frame/selection/SemirandomSelector.h"

namespace Zelmor {

/// Picks clips by a SemirandomSelector: at random, but without early repeats.
class SemirandomAudioSelector : public AudioSelector {
 public:
  SemirandomSelector semirandomSelector;

  Ref<AudioClip> GetAudio(const AudioClips& clips) override { return semirandomSelector.SelectItem(clips); }
};

}  // namespace Zelmor
