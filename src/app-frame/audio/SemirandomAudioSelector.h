#pragma once

#include "app-frame/audio/AudioSelector.h"
#include "app-frame/selection/SemirandomSelector.h"

namespace Zelmor {

/// Picks clips at random without repeating itself, also after a new start of the app.
class SemirandomAudioSelector : public AudioSelector {
 public:
  SemirandomSelector semirandomSelector;

  Ref<AudioClip> GetAudio(const AudioClips& clips) override { return semirandomSelector.SelectItem(clips); }
};

}  // namespace Zelmor
