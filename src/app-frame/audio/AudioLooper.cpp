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
  StopRoutine(_playing);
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
