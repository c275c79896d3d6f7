#include "minigame/ui/MinigameAudio.h"

#include "app-frame/audio/AudioChannel.h"

namespace Tandrel {

static const AssetOf<RuntimeVOXAudioEvent> voice("Minigame voice");

Ref<RuntimeVOXAudioEvent> MinigameAudio::runtimeVOX() const { return voice; }

void MinigameAudio::SetPauseBGM(bool value) {
  const Ref<AudioSource> source = AudioChannel::GetBGMAudioSource();
  value ? source->Pause() : source->Unpause();
}

void MinigameAudio::SetPauseVOX(bool value) {
  value ? AudioChannel::PauseAllTrackedVOXAudioEvent() : AudioChannel::ResumeAllTrackedVOXAudioEvent();
}

void MinigameAudio::SetPauseAll(bool value) {
  SetPauseBGM(value);
  SetPauseVOX(value);
}

void MinigameAudio::StopBGM() { AudioChannel::GetBGMAudioSource()->Stop(); }
void MinigameAudio::StopSFX() { AudioChannel::GetSFXAudioSource()->Stop(); }
void MinigameAudio::StopVOX() { AudioChannel::GetVOXAudioSource()->Stop(); }

void MinigameAudio::StopAll() {
  StopBGM();
  StopSFX();
  StopVOX();
}

}  // namespace Tandrel
