#include "app-frame/audio/AudioLooper.h"

namespace Tandrel {

void AudioLooper::OnEnabled() {
  if (playOnEnable) Play();
}

void AudioLooper::Play() {
  Stop();
  if (audioEvent) _playing = StartRoutine(PlayOnAndOn());
}

void AudioLooper::Stop() {
  if (_playing) _playing->Stop();
  if (audioEvent) audioEvent->Stop();
}

Routine AudioLooper::PlayOnAndOn() {
  co_await Until([this] { return isReady; });
  do {
    audioEvent->Play(_audioSource);
    co_await Until([this] { return !audioEvent->isPlaying(); });
    co_await Seconds(intervalDelayInSeconds);
  } while (loop);
}

}  // namespace Tandrel
