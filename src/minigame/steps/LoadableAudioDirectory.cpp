#include "minigame/steps/LoadableAudioDirectory.h"

#include "app-frame/catalogue/AssetCatalogue.h"
#include "app-frame/localisation/LocalizationSettings.h"
#include "engine/device/ContentTable.h"
#include "engine/device/Files.h"

namespace Tandrel {

Ref<AudioClip> LoadableAudioDirectory::Find(const AssetKey& key) const {
  const auto found = _clips.find(key);
  return found == _clips.end() ? nullptr : found->second;
}

Task<> LoadableAudioDirectory::LoadAudios(std::vector<AssetKey> assetKeys, Progress onProgress) {
  if (!onProgress) onProgress = [](int, int) {};
  if (assetKeys.empty()) co_return onProgress(0, 0);

  const int load = ++_latestLoad;
  for (const auto& [key, clip] : std::exchange(_clips, {})) {
    if (clip) Release(clip);
  }
  int loaded = 0;
  for (const AssetKey& key : assetKeys) {
    Ref<AudioClip> clip = Find(key);
    try {
      if (!clip) clip = co_await Fetch(key);
    } catch (const Error&) {
      Log::CaughtIn(name());
    }
    if (load != _latestLoad) co_return;
    _clips[key] = clip;
    onProgress(++loaded, int(assetKeys.size()));
  }
}

Task<Ref<AudioClip>> ByAddressAudioDirectory::Fetch(AssetKey key) {
  const std::string address = Localize(key, LocalizationType::NonLocalizedFallback);
  const std::string file = ContentTable::Current().FileAt(address, ".ogg");
  if (file.empty()) throw FileError("There is no recording " + address);
  co_return MakeAsset<AudioClip>(name() + ": " + address, ReadFile(file));
}

Task<Ref<AudioClip>> AudioCatAudioDirectory::Fetch(AssetKey key) {
  return AudioCat::FetchAudioAsync(key, LocalizationSettings::nonLocalizedFallbackDialect().completeTag());
}

}  // namespace Tandrel
