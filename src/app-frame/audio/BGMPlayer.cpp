#include "app-frame/audio/BGMPlayer.h"

#include "app-frame/audio/AudioSwitch.h"

namespace Zelmor {

void BGMPlayer::OnCreate() {
  _myAudioSource = GetOrAttach<AudioSource>();
  for (const Ref<BGMAudioEvent>& music : bGMAudioEvents) music->player = this;
  if (!bGMAudioEvents.empty()) _currentBGM = bGMAudioEvents.front();
}

void BGMPlayer::OnEnabled() { Listen(BGMSwitch->onValueChanged, &BGMPlayer::OnBGMPreferenceChanged); }

void BGMPlayer::OnFirstFrame() {
  if (playOnStart && !_myAudioSource->isPlaying()) Play();
}

void BGMPlayer::OnBGMPreferenceChanged(bool isOn) {
  if (isOn) {
    Play();
  } else {
    Stop();
  }
}

void BGMPlayer::Play(const Ref<BGMAudioEvent>& music) {
  if (music == _currentBGM && _myAudioSource->isPlaying()) return;
  music->player = this;
  _currentBGM = music;
  Play();
}

void BGMPlayer::Play() {
  if (_currentBGM) _currentBGM->Play(_myAudioSource);
}

void BGMPlayer::Stop() {
  if (_currentBGM) _currentBGM->Stop();
}

}  // namespace Zelmor
