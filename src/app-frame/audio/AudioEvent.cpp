#include "app-frame/audio/AudioEvent.h"

#include "app-frame/audio/AudioSwitch.h"
#include "app-frame/audio/BGMPlayer.h"
#include "engine/core/App.h"
#include "foundation/collections/ListExtensions.h"

namespace Zelmor {

Ref<AudioClip> RandomAudioSelector::GetAudio(const AudioClips& clips) { return RandomItem(clips); }

AudioSource* AudioEvent::Source() const {
  return _audioSource && _audioSource->user == this ? _audioSource.Get() : nullptr;
}

void AudioEvent::TakeOver(const Ref<AudioSource>& audioSource) {
  StopSource();
  _audioSource = audioSource;
  audioSource->user = this;
}

void AudioEvent::StartClip(const Ref<AudioClip>& clip, bool loops, float delay) {
  AudioSource* source = Source();
  if (!source) return;
  source->clip(clip);
  source->loop(loops);
  if (delay > 0) {
    source->PlayAfter(delay);
  } else {
    source->Play();
  }
}

void AudioEvent::StopSource() {
  if (AudioSource* source = Source()) source->Stop();
  _audioSource = nullptr;
}

void AudioEvent::Pause() {
  if (AudioSource* source = Source()) source->Pause();
}

void AudioEvent::Resume() {
  if (AudioSource* source = Source()) source->Unpause();
}

bool AudioEvent::isPlaying() const { return Source() && Source()->isPlaying(); }

void BGMAudioEvent::Play(const Ref<AudioSource>& audioSource) {
  if (!BGMSwitch->value()) return;
  TakeOver(audioSource);
  StartClip(clip, true);
}

void BGMAudioEvent::PlayViaBGMPlayer() {
  if (player) player->Play(this);
}

void SFXOrVOXAudioEvent::Play(const Ref<AudioSource>& audioSource) {
  if (!audioSource) throw ArgumentError("Audio Source cannot be null!", "audioSource");
  End();
  if (std::erase(clips, Ref<AudioClip>())) Log::Warning(name() + " lacks a recording");
  if (clips.empty() || !canPlay()) return Complete();

  _isUnderWay = true;
  _pitch = pitchController();
  audioSource->volume(volumeController());
  audioSource->pitch(_pitch);
  if (playStrategy == PlayStrategy::Concatenate) {
    TakeOver(audioSource);
    return PlayAllFrom(0);
  }
  const Ref<AudioClip> clip = audioSelector ? audioSelector->GetAudio(clips) : clips.front();
  if (playStrategy == PlayStrategy::OneShot) {
    audioSource->PlayOneShot(clip);
  } else {
    TakeOver(audioSource);
    StartClip(clip, playStrategy == PlayStrategy::Loop, delay);
  }
  if (playStrategy != PlayStrategy::Loop) After(delay + clip->length() / _pitch, [this] { Complete(); });
}

void SFXOrVOXAudioEvent::PlayAllFrom(size_t index) {
  if (index == clips.size()) return Complete();
  StartClip(clips[index], false);
  After(clips[index]->length() / _pitch, [=, this] { PlayAllFrom(index + 1); });
}

/// Goes on through every change of scene, as the sound does.
void SFXOrVOXAudioEvent::After(float seconds, std::function<void()> callback) {
  App& app = App::Current();
  _timer = app.tweens.Start(app.scenes.persistent().root(),
                            {.seconds = seconds, .onComplete = std::move(callback)});
}

void SFXOrVOXAudioEvent::End() {
  App::Current().tweens.Cancel(_timer);
  StopSource();
  _isUnderWay = false;
}

void SFXOrVOXAudioEvent::Complete() {
  End();
  std::exchange(_completionHandler, {})();
}

void SFXOrVOXAudioEvent::Stop() {
  if (!_isUnderWay) return;
  End();
  _completionHandler = {};
}

void SFXOrVOXAudioEvent::Skip() {
  if (_isUnderWay) {
    Complete();
  } else {
    _completionHandler = {};
  }
}

void SFXOrVOXAudioEvent::Pause() {
  AudioEvent::Pause();
  App::Current().tweens.Pause(_timer);
}

void SFXOrVOXAudioEvent::Resume() {
  AudioEvent::Resume();
  App::Current().tweens.Resume(_timer);
}

bool SFXAudioEvent::canPlay() const { return SFXSwitch->value(); }

Ref<SFXAudioEvent> FindEffect(const std::string& name) {
  const AssetOf<SFXAudioEvent> effect(name);
  effect->clips = {FindClip(name)};
  effect->playStrategy = PlayStrategy::OneShot;
  return effect;
}

float VOXAudioEvent::volumeController() const { return VOXSwitch->value() ? 1 : 0; }

}  // namespace Zelmor
