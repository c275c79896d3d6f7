#include "engine/sound/AudioSource.h"

#include <algorithm>
#include <cmath>

#include "engine/core/App.h"
#include "engine/core/Time.h"

namespace Engine {

void AudioSource::clip(const Ref<AudioClip>& value) {
  Stop();
  _clip = value;
}

void AudioSource::volume(float value) {
  _volume = value;
  _voice.Tune(Tuning());
}

void AudioSource::mute(bool value) {
  _isMuted = value;
  _voice.Tune(Tuning());
}

void AudioSource::pitch(float value) {
  KeepHead();
  _pitch = value;
  _voice.Tune(Tuning());
}

void AudioSource::loop(bool value) {
  KeepHead();
  _loops = value;
  _voice.Tune(Tuning());
}

void AudioSource::Play() {
  Stop();
  if (!_clip || !isActiveAndEnabled()) return;
  _isStarted = true;
  _head = 0;
  _length = _clip->length();
  _headKeptAt = Time::now();
  _voice.Play(*_clip, Tuning());
}

void AudioSource::PlayAfter(float seconds) {
  Stop();
  if (_clip && isActiveAndEnabled()) _delay = After(seconds, [this] { Play(); });
}

void AudioSource::PlayOneShot(const Ref<AudioClip>& clip) {
  if (!isActiveAndEnabled()) return;
  std::erase_if(_oneShots, [](const Voice& voice) { return voice.isOver(); });
  Voice::Tuning tuning = Tuning();
  tuning.loops = false;
  _oneShots.emplace_back().Play(*clip, tuning);
}

void AudioSource::Pause() {
  if (_isPaused || !isPlaying()) return;
  KeepHead();
  _isPaused = true;
  App::Current().tweens.Pause(_delay);
  _voice.Pause();
}

void AudioSource::Unpause() {
  if (!std::exchange(_isPaused, false)) return;
  _headKeptAt = Time::now();
  App::Current().tweens.Resume(_delay);
  _voice.Unpause();
}

void AudioSource::Stop() {
  App::Current().tweens.Cancel(_delay);
  if (isPlaying()) _voice.Stop();  // one that has ended may still be on its way to the ear
  _isStarted = _isPaused = false;
}

bool AudioSource::isPlaying() const {
  if (App::Current().tweens.isRunning(_delay)) return true;
  return _isStarted && (_loops || Head() < _length);
}

double AudioSource::Head() const { return _isPaused ? _head : _head + (Time::now() - _headKeptAt) * _pitch; }

void AudioSource::KeepHead() {
  _head = _loops && _isStarted ? std::fmod(Head(), _length) : Head();
  _headKeptAt = Time::now();
}

void AudioSource::OnDisabled() {
  Stop();
  _voice = {};
  _oneShots.clear();
}

void AudioSource::OnAppPause(bool isPaused) {
  if (isPaused) {
    _voice.Pause();
    for (Voice& voice : _oneShots) voice.Pause();
  } else {
    if (!_isPaused) _voice.Unpause();
    for (Voice& voice : _oneShots) voice.Unpause();
  }
}

}  // namespace Engine
