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

  /// Does nothing once it has its clips.
  Task<> LoadAsync() override;
  std::string description() const override { return "Loading " + name() + "..."; }

 protected:
  virtual Task<AudioClips> Fetch() = 0;

 private:
  Task<> Load() { clips = co_await Fetch(); }

  std::optional<Task<>> _loading;
};

/// Speaks from the app's own content, which it finds at its first play at the latest.
class AddressableVOXAudioEvent final : public LoadableVOXAudioEvent {
 public:
  std::string label;  ///< When it is set, its clips are all that bear the label.

  void Play(const Ref<AudioSource>& audioSource) override;

 private:
  Task<AudioClips> Fetch() override;
};

/// The voice that says the recording with that key; everybody gets the same one. A recording that isn't
/// there is an error in the log, and its voice completes at once.
Ref<VOXAudioEvent> FindVoice(const std::string& audioKey);
/// Nothing, and no error, where there is no such recording.
Ref<VOXAudioEvent> TryFindVoice(const std::string& audioKey);
/// One voice that says these recordings one after another and completes after the last.
Ref<VOXAudioEvent> FindVoiceInARow(const std::vector<std::string>& audioKeys);

/// Speaks from the asset catalogue.
class AudioCatVOXAudioEvent final : public LoadableVOXAudioEvent {
 private:
  Task<AudioClips> Fetch() override;
};

}  // namespace Tandrel
