#pragma once

#include "app-frame/audio/AudioEvent.h"

namespace Tandrel {

/// Plays a voice on its object's AudioSource, once or again and again with a pause between.
class AudioLooper : public Component {
 public:
  Ref<VOXAudioEvent> audioEvent;
  bool loop = false;
  float intervalDelayInSeconds = 0;
  bool playOnEnable = false;
  bool isReady = false;  ///< `Play` waits until this is set, since the recording may still be loading.

  void Play();
  void Stop();

 private:
  void OnCreate() override { _audioSource = GetOrAttach<AudioSource>(); }
  void OnEnabled() override;
  void OnDisabled() override { Stop(); }
  Routine PlayOnAndOn();

  Ref<AudioSource> _audioSource;
  RoutineHandle _playing;
};

}  // namespace Tandrel
