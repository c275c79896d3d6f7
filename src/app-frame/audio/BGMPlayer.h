#pragma once

#include "app-frame/audio/AudioEvent.h"

namespace Zelmor {

/// Plays a scene's music on its object's source, while the player has music switched on. For quiet music,
/// give the object a source with that volume.
class BGMPlayer : public Component {
 public:
  /// It begins with the first.
  std::vector<Ref<BGMAudioEvent>> bGMAudioEvents;
  bool playOnStart = true;

  /// Changes the music; what plays already goes on.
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
