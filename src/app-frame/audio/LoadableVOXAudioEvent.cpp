#include "app-frame/audio/LoadableVOXAudioEvent.h"

#include "app-frame/catalogue/AssetCatalogue.h"
#include "app-frame/localisation/LocalizationSettings.h"
#include "engine/data/Text.h"
#include "engine/device/ContentTable.h"

namespace Tandrel {

constexpr auto language = LocalizationType::NonLocalizedFallback;

Task<> LoadableVOXAudioEvent::LoadAsync() {
  if (!_loading || (_loading->isDone() && clips.empty())) _loading = Load();
  return *_loading;
}

void AddressableVOXAudioEvent::Play(const Ref<AudioSource>& audioSource) {
  LoadAsync();
  LoadableVOXAudioEvent::Play(audioSource);
}

Task<AudioClips> AddressableVOXAudioEvent::Fetch() {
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

Ref<VOXAudioEvent> FindVoice(const std::string& audioKey) { return FindVoiceInARow({audioKey}); }

Ref<VOXAudioEvent> TryFindVoice(const std::string& audioKey) {
  const std::optional<AssetKey> key = AssetKey::TryParse(audioKey);
  return key && TryFindClip(Localize(*key, language)) ? FindVoice(audioKey) : nullptr;
}

Ref<VOXAudioEvent> FindVoiceInARow(const std::vector<std::string>& audioKeys) {
  const AssetOf<AddressableVOXAudioEvent> voice(Join(audioKeys, " + "));
  voice->audioKeys.clear();
  for (const std::string& text : audioKeys) {
    if (const std::optional<AssetKey> key = AssetKey::TryParse(text)) {
      voice->audioKeys.push_back(*key);
    } else {
      Log::Error(text + " is no key of a recording");
    }
  }
  if (audioKeys.size() > 1) voice->playStrategy = PlayStrategy::Concatenate;
  voice->LoadAsync();  // so that a mistyped key is logged even if the line is never spoken
  return voice;
}

Task<AudioClips> AudioCatVOXAudioEvent::Fetch() {
  const std::string region = LocalizationSettings::nonLocalizedFallbackDialect().completeTag();
  AudioClips fetched;
  const std::vector<AssetKey> keys = audioKeys;  // a copy, since the keys may change during a wait
  for (const AssetKey& key : keys) fetched.push_back(co_await AudioCat::FetchAudioAsync(key, region));
  co_return fetched;
}

}  // namespace Tandrel
