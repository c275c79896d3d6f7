#pragma once

#include <unordered_map>

#include "app-frame/catalogue/AssetKey.h"
#include "engine/core/Task.h"
#include "engine/sound/AudioClip.h"

namespace Tandrel {

/// The recordings that the steps of a lesson will play, fetched while the lesson loads.
class LoadableAudioDirectory : public Asset {
 public:
  using Progress = std::function<void(int loaded, int total)>;

  /// Nothing for a recording that the directory doesn't hold.
  Ref<AudioClip> Find(const AssetKey& key) const;
  /// Replaces the recordings held so far, unless the list of keys is empty. A recording that can't be loaded
  /// is logged and left out.
  Task<> LoadAudios(std::vector<AssetKey> assetKeys, Progress onProgress = {});

 private:
  virtual Task<Ref<AudioClip>> Fetch(AssetKey key) = 0;
  virtual void Release(const Ref<AudioClip>&) {}

  std::unordered_map<AssetKey, Ref<AudioClip>> _clips;
  int _latestLoad = 0;
};

/// Loads recordings from the app's own content, and releases them at the next load: a lesson's lines are
/// heard once, and would fill the memory.
class ByAddressAudioDirectory : public LoadableAudioDirectory {
  Task<Ref<AudioClip>> Fetch(AssetKey key) override;
  void Release(const Ref<AudioClip>& clip) override { assets().Release(clip); }
};

/// Loads recordings from the audio catalogue on the web.
class AudioCatAudioDirectory : public LoadableAudioDirectory {
  Task<Ref<AudioClip>> Fetch(AssetKey key) override;
};

// The lines of a lesson's stories, and what is said in the games whose rounds it writes out.
inline const AssetOf<ByAddressAudioDirectory> lessonAudioDirectory("Lesson audio");
inline const AssetOf<ByAddressAudioDirectory> narrativeMinigameAudioDirectory("Narrative minigame audio");

}  // namespace Tandrel
