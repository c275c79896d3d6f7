#pragma once

#include "app-frame/audio/AudioEvent.h"

namespace Zelmor {

/// Plays a scene's music on its object's AudioSource while `BGMSwitch` is on. For quieter music, attach a
/// source with a lower volume.
class BGMPlayer : public Component {
 public:
  /// The scene's music; the first is the one that plays at the start.
  std::vector<Ref<BGMAudioEvent>> bGMAudioEvents;
  bool playOnStart = true;

  /// Changes to this music. If it is playing already, it isn't restarted.
  void Play(const Ref<BGMAudioEvent>& music);
  void Play();
  void Stop();

 private:
  void OnCreate() override;
  void OnEnabled() override;
  void OnFirstFrame() override;
  void OnBGMPreferenceChanged(bool isOn);

  Ref<BGMAudioEvent> _currentBGM;
  Ref<AudioSource> _myAudioSource;
};

}  // namespace Zelmor
