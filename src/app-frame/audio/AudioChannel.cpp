#include "app-frame/audio/AudioChannel.h"

#include "app-frame/audio/AudioSwitch.h"
#include "engine/core/App.h"
#include "foundation/collections/ListExtensions.h"

namespace Zelmor {

namespace {

/// The sources of one kind of sound, made as they are asked for.
class Layers {
 public:
  explicit Layers(const char* kind) : _kind(kind) {}

  Ref<AudioSource> At(int layer) {
    if (layer < 0) throw OutOfRangeError("There is no layer " + std::to_string(layer), "layer");
    while (layer >= int(_sources.size())) {
      _sources.push_back(App::Current()
                             .scenes.persistent()
                             .Named(_kind + std::to_string(_sources.size()))
                             .Add<AudioSource>());
    }
    return _sources[layer];
  }

 private:
  const std::string _kind;
  std::vector<Ref<AudioSource>> _sources;
};

struct Channel {
  Channel() {
    App::Current().scenes.onActiveChanged += [] { AudioChannel::StopAllTrackedAudioEvent(); };
    for (const Ref<AudioSwitch>& audioSwitch :
         std::initializer_list<Ref<AudioSwitch>>{SFXSwitch, VOXSwitch}) {
      audioSwitch->onValueChanged += [this] {
        for (const Ref<AudioEvent>& event : tracked) {
          if (event) event->FollowSwitch();
        }
      };
    }
  }

  std::vector<Ref<VOXAudioEvent>> TrackedVoices() const {
    std::vector<Ref<VOXAudioEvent>> voices;
    for (const Ref<AudioEvent>& event : tracked) {
      if (const auto voice = As<VOXAudioEvent>(event)) voices.push_back(voice);
    }
    return voices;
  }

  std::vector<Ref<VOXAudioEvent>> TakeVoices() {
    const auto voices = TrackedVoices();
    std::erase_if(tracked, [](const auto& event) { return bool(As<VOXAudioEvent>(event)); });
    return voices;
  }

  Layers bgm{"BGM"}, sfx{"SFX"}, vox{"VOX"};
  std::vector<Ref<AudioEvent>> tracked;
  Event<Ref<VOXAudioEvent>> onVOXStartPlay, onVOXFinishPlay;
};

Channel& channel() { return RunState<Channel>(); }

bool IsThere(const Ref<AudioEvent>& event, const char* kind) {
  if (!event) Log::Warning(std::string("AudioChannel ") + kind + " Audio Event is NULL!");
  return bool(event);
}

void PlayTracked(const Ref<AudioEvent>& event, const Ref<AudioSource>& source) {
  AudioChannel::TrackAudioEvent(event);
  event->Play(source);
}

/// Skips twice, since the completion of a skipped voice may start another. A voice that starts after that is
/// stopped without its completion, or one that always restarts itself would never end.
void SilenceVoices() {
  AudioChannel::SkipAllTrackedVOXAudioEvent();
  AudioChannel::SkipAllTrackedVOXAudioEvent();
  for (const auto& voice : channel().TakeVoices()) voice->Stop();
}

}  // namespace

void AudioChannel::Play(const Ref<BGMAudioEvent>& bgmAudioEvent, int layer) {
  if (IsThere(bgmAudioEvent, "BGM")) PlayTracked(bgmAudioEvent, GetBGMAudioSource(layer));
}

void AudioChannel::Play(const Ref<SFXAudioEvent>& sfxAudioEvent, int layer) {
  if (IsThere(sfxAudioEvent, "SFX")) PlayTracked(sfxAudioEvent, GetSFXAudioSource(layer));
}

void AudioChannel::Play(const Ref<VOXAudioEvent>& voxAudioEvent, const Event<>& onComplete, int layer) {
  SilenceVoices();
  Event<> onFinish = onComplete;
  onFinish += [=] { onVOXFinishPlay()(voxAudioEvent); };
  onVOXStartPlay()(voxAudioEvent);
  if (!IsThere(voxAudioEvent, "VOX")) return onFinish();
  voxAudioEvent->SetCompletionHandler(onFinish);
  PlayTracked(voxAudioEvent, GetVOXAudioSource(layer));
}

void AudioChannel::Play(const Ref<RuntimeVOXAudioEvent>& runtimeVOXAudioEvent, const Ref<AudioClip>& clip,
                        const Event<>& onComplete, int layer) {
  if (!IsThere(runtimeVOXAudioEvent, "Runtime VOX") || !clip) return onComplete();
  // The completion of the voice before may give this very event another clip, or change what `clip` refers
  // to.
  const Ref<AudioClip> wanted = clip;
  SilenceVoices();
  runtimeVOXAudioEvent->SetAudioClip(wanted);
  Play(runtimeVOXAudioEvent, onComplete, layer);
}

void AudioChannel::PlayInARow(const Ref<RuntimeVOXAudioEvent>& runtimeVOXAudioEvent, AudioClips clips,
                              const Event<>& onComplete, int layer) {
  if (!IsThere(runtimeVOXAudioEvent, "Runtime VOX")) return onComplete();
  SilenceVoices();
  runtimeVOXAudioEvent->SetAudioClips(std::move(clips));
  runtimeVOXAudioEvent->playStrategy = PlayStrategy::Concatenate;
  Play(runtimeVOXAudioEvent, onComplete, layer);
}

Wait AudioChannel::Say(const Ref<VOXAudioEvent>& voxAudioEvent) {
  Play(voxAudioEvent);
  return UntilSaid(voxAudioEvent);
}

Wait AudioChannel::UntilSaid(const Ref<VOXAudioEvent>& voxAudioEvent) {
  return While([voxAudioEvent] { return voxAudioEvent->isPlaying(); });
}

void AudioChannel::TrackAudioEvent(const Ref<AudioEvent>& audioEvent) {
  auto& tracked = channel().tracked;
  if (!Contains(tracked, audioEvent)) tracked.push_back(audioEvent);
}

void AudioChannel::SkipAllTrackedVOXAudioEvent() {
  for (const auto& voice : channel().TakeVoices()) voice->Skip();
}

void AudioChannel::PauseAllTrackedVOXAudioEvent() {
  for (const auto& voice : channel().TrackedVoices()) voice->Pause();
}

void AudioChannel::ResumeAllTrackedVOXAudioEvent() {
  for (const auto& voice : channel().TrackedVoices()) voice->Resume();
}

void AudioChannel::StopAllTrackedAudioEvent() {
  for (const Ref<AudioEvent>& event : std::exchange(channel().tracked, {})) event->Stop();
}

Event<Ref<VOXAudioEvent>>& AudioChannel::onVOXStartPlay() { return channel().onVOXStartPlay; }
Event<Ref<VOXAudioEvent>>& AudioChannel::onVOXFinishPlay() { return channel().onVOXFinishPlay; }
Ref<AudioSource> AudioChannel::GetBGMAudioSource(int layer) { return channel().bgm.At(layer); }
Ref<AudioSource> AudioChannel::GetSFXAudioSource(int layer) { return channel().sfx.At(layer); }
Ref<AudioSource> AudioChannel::GetVOXAudioSource(int layer) { return channel().vox.At(layer); }

}  // namespace Zelmor
