#include "app-frame/scenery/Puffin.h"

#include "app-frame/audio/AudioChannel.h"
#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "engine/core/Random.h"

namespace Tandrel {

// `Play` must come before `Talk`: it skips the previous line, whose completion would end the talking.
void Puffin::Say(const std::string& audioKey, const std::string& afterwards) {
  AudioChannel::Play(FindVoice(audioKey), {this, [=, this] { SetAnimation(afterwards, true); }});
  Talk();
}

Routine Puffin::Blink() {
  for (;;) {
    co_await Seconds(Random::Range(1.5f, 5.f));
    SetAnimation("blink", false, 1);
    co_await Seconds(.3);
    ClearTrack(1);
  }
}

}  // namespace Tandrel
