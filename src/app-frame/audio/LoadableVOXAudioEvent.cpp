#include "app-frame/audio/LoadableVOXAudioEvent.h"

#include "app-frame/localisation/LocalizationSettings.h"
#include "engine/device/ContentTable.h"
#include "literacy/catalogue/AssetCatalogue.h"

namespace Tandrel {

Task<> LoadableVOXAudioEvent::LoadAsync() {
  if (!_loading || (_loading->isDone() && clips.empty())) _loading = Load();
  return *_loading;
}

void AddressableVOXAudioEvent::Play(const Ref<AudioSource>& audioSource) {
  LoadAsync();
  LoadableVOXAudioEvent::Play(audioSource);
}

Task<AudioClips> AddressableVOXAudioEvent::Fetch() {
  constexpr auto language = LocalizationType::NonLocalizedFallback;
  AudioClips found;
  if (label.empty()) {
    for (const AssetKey& key : audioKeys) found.push_back(FindClip(Localize(key, language)));
  } else {
    for (const std::string& address : ContentTable::Current().AddressesOf(Localize(label, language))) {
      found.push_back(FindClip(address));
    }
  }
  co_return found;
}

Ref<VOXAudioEvent> FindVoice(const std::string& audioKey) {
  const AssetOf<AddressableVOXAudioEvent> voice(audioKey);
  voice->audioKeys = {AssetKey::TryParse(audioKey).value()};
  return voice;
}

Task<AudioClips> AudioCatVOXAudioEvent::Fetch() {
  const std::string region = LocalizationSettings::nonLocalizedFallbackDialect().completeTag();
  AudioClips fetched;
  const std::vector<AssetKey> keys = audioKeys;  // the voice may be given others meanwhile
  for (const AssetKey& key : keys) fetched.push_back(co_await AudioCat::FetchAudioAsync(key, region));
  co_return fetched;
}

}  // namespace Tandrel
