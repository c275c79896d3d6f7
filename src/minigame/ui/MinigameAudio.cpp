#include "minigame/ui/MinigameAudio.h"

#include "app-frame/audio/AudioChannel.h"

namespace Tandrel {

static const AssetOf<RuntimeVOXAudioEvent> voice("Minigame voice");
static const AssetOf<RuntimeVOXAudioEvent> aside("Minigame aside", [](RuntimeVOXAudioEvent& aside) {
  aside.playStrategy = PlayStrategy::Concatenate;
});

Ref<RuntimeVOXAudioEvent> MinigameAudio::runtimeVOX() const { return voice; }

float MinigameAudio::SayAside(AudioClips clips) {
  std::erase_if(clips, [](const Ref<AudioClip>& clip) { return !clip; });
  if (clips.empty()) return 0;
  float seconds = 0;
  for (const Ref<AudioClip>& clip : clips) seconds += clip->length();
  aside->SetAudioClips(std::move(clips));
  aside->Play(AudioChannel::GetVOXAudioSource(asideLayer));
  return seconds;
}

void MinigameAudio::StopAside() { aside->Stop(); }

void MinigameAudio::SayIfQuiet(const Ref<VOXAudioEvent>& voice) {
  if (!AudioChannel::GetVOXAudioSource()->isPlaying()) AudioChannel::Play(voice);
}

void MinigameAudio::SetPauseBGM(bool value) {
  const Ref<AudioSource> source = AudioChannel::GetBGMAudioSource();
  if (value) return source->Pause();
  source->Unpause();
}

void MinigameAudio::SetPauseVOX(bool value) {
  if (value) {
    AudioChannel::PauseAllTrackedVOXAudioEvent();
    aside->Pause();
  } else {
    AudioChannel::ResumeAllTrackedVOXAudioEvent();
    aside->Resume();
  }
}

void MinigameAudio::SetPauseAll(bool value) {
  SetPauseBGM(value);
  SetPauseVOX(value);
}

void MinigameAudio::StopBGM() { AudioChannel::GetBGMAudioSource()->Stop(); }
void MinigameAudio::StopSFX() { AudioChannel::GetSFXAudioSource()->Stop(); }

void MinigameAudio::StopVOX() {
  AudioChannel::GetVOXAudioSource()->Stop();
  StopAside();
}

void MinigameAudio::StopAll() {
  StopBGM();
  StopSFX();
  StopVOX();
}

Ref<BGMAudioEvent> FindMusic(const std::string& name) {
  const AssetOf<BGMAudioEvent> music(name + " as music");
  music->clip = FindClip(name);
  return music;
}

}  // namespace Tandrel
