#pragma once

#include "app-frame/audio/AudioEvent.h"

namespace Tandrel {

/// Speaks a line on its object's source, once or again and again with a pause between.
class AudioLooper : public Component {
 public:
  Ref<VOXAudioEvent> audioEvent;
  bool loop = false;
  float intervalDelayInSeconds = 0;
  bool playOnEnable = false;
  bool isReady = false;  ///< Until then it waits: the recording may still be loading.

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
