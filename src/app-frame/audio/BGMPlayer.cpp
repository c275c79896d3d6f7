#include "app-frame/audio/BGMPlayer.h"

#include "app-frame/audio/AudioSwitch.h"

namespace Zelmor {

void BGMPlayer::OnEnabled() { Listen(BGMSwitch->onValueChanged, &BGMPlayer::OnBGMPreferenceChanged); }

void BGMPlayer::OnFirstFrame() {
  if (playOnStart) Play();
}

void BGMPlayer::OnBGMPreferenceChanged(bool isOn) { isOn ? Play() : Stop(); }

void BGMPlayer::Play(const Ref<BGMAudioEvent>& bGM) {
  if (bGM == bGMAudioEvent && _myAudioSource->isPlaying()) return;
  bGMAudioEvent = bGM;
  Play();
}

void BGMPlayer::Play() {
  if (bGMAudioEvent) bGMAudioEvent->Play(_myAudioSource);
}

void BGMPlayer::Stop() {
  if (bGMAudioEvent) bGMAudioEvent->Stop();
}

}  // namespace Zelmor
