#pragma once

#include "engine/core/Component.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/Loudspeaker.h"
#include "engine/sound/OutputGroup.h"

namespace Engine {

/// Plays a clip, and short sounds over it. Its play head follows the engine's clock, so a sound lasts as long
/// where nobody hears it.
class AudioSource : public Component {
 public:
  const Ref<AudioClip>& clip() const { return _clip; }
  /// Setting the clip stops the one that is playing.
  void clip(const Ref<AudioClip>& value);
  float volume() const { return _volume; }
  void volume(float value);
  bool mute() const { return _isMuted; }
  void mute(bool value);
  /// 2 plays twice as fast and an octave higher.
  float pitch() const { return _pitch; }
  void pitch(float value);
  bool loop() const { return _loops; }
  void loop(bool value);

  /// The object that started the clip; whoever sets another clip takes the source over.
  Ref<Object> user;
  /// What it is heard through, from its next sound on; without one it is heard as recorded.
  Ref<OutputGroup> outputGroup;

  /// Plays the clip from its start.
  void Play();
  /// Waits in real time: a paused game holds no sound back.
  void PlayAfter(float seconds);
  /// Plays over everything else, as loud and as high as the source is now, to its own end.
  void PlayOneShot(const Ref<AudioClip>& clip);
  void Pause();
  void Unpause();
  void Stop();
  /// Whether the clip hasn't come to its end: also while it is paused or waits for its start.
  bool isPlaying() const;

 private:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnAppPause(bool isPaused) override;

  void PlayOn();
  double Head() const;
  void KeepHead();
  Voice::Tuning Tuning() const { return {_isMuted ? 0 : _volume, _pitch, _loops}; }

  Ref<AudioClip> _clip;
  float _volume = 1, _pitch = 1;
  bool _isMuted = false, _loops = false;

  bool _isStarted = false, _isPaused = false;
  double _head = 0, _headKeptAt = 0;  // seconds into the clip, and when that was
  float _length = 0;                  // of what plays, which outlasts the clip itself
  TweenId _delay = 0;
  Voice _voice;
  std::vector<Voice> _oneShots;
};

}  // namespace Engine
