#pragma once

#include "engine/sound/AudioClip.h"
#include "foundation/Names.h"

namespace Zelmor {

using AudioClips = std::vector<Ref<AudioClip>>;

/// Picks the clip for each play of an event. Events may share one.
class AudioSelector : public Asset {
 public:
  virtual Ref<AudioClip> GetAudio(const AudioClips& clips) = 0;
};

class RandomAudioSelector : public AudioSelector {
 public:
  Ref<AudioClip> GetAudio(const AudioClips& clips) override;
};

}  // namespace Zelmor
