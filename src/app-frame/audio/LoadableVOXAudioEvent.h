#pragma once

#include <optional>

#include "app-frame/audio/AudioEvent.h"
#include "app-frame/catalogue/AssetKey.h"
#include "foundation/ILoadable.h"

namespace Tandrel {

/// A voice whose recordings are fetched by their keys before it can speak.
class LoadableVOXAudioEvent : public VOXAudioEvent, public ILoadable {
 public:
  std::vector<AssetKey> audioKeys;  ///< One for each clip, in the order in which they are spoken.

  /// Fetches the clips; does nothing once that has succeeded.
  Task<> LoadAsync() override;
  std::string description() const override { return "Loading " + name() + "..."; }

 protected:
  virtual Task<AudioClips> Fetch() = 0;

 private:
  Task<> Load() { clips = co_await Fetch(); }

  std::optional<Task<>> _loading;
};

/// A voice whose recordings come with the app. `Play` loads them if nothing has done so before.
class AddressableVOXAudioEvent final : public LoadableVOXAudioEvent {
 public:
  std::string label;  ///< If set, all recordings with this label are used instead of `audioKeys`.

  void Play(const Ref<AudioSource>& audioSource) override;

 private:
  Task<AudioClips> Fetch() override;
};

/// The voice that says the recording with that key; all callers share one asset. A missing recording is an
/// error in the log, and its voice completes at once.
Ref<VOXAudioEvent> FindVoice(const std::string& audioKey);
/// Like `FindVoice`, but a missing recording gives nothing and logs no error.
Ref<VOXAudioEvent> TryFindVoice(const std::string& audioKey);
/// One voice that says these recordings one after another and completes after the last.
Ref<VOXAudioEvent> FindVoiceInARow(const std::vector<std::string>& audioKeys);

/// A voice whose recordings are downloaded from the AudioCat.
class AudioCatVOXAudioEvent final : public LoadableVOXAudioEvent {
 private:
  Task<AudioClips> Fetch() override;
};

}  // namespace Tandrel
