#include "minigame/models/words/GameElementAssetLoader.h"

#include <map>

#include "app-frame/catalogue/AssetCatalogue.h"
#include "app-frame/localisation/LocalizationSettings.h"
#include "engine/core/App.h"
#include "engine/device/Settings.h"
#include "literacy/speech/TextToSpeech.h"
#include "literacy/words/GameWordsDirectory.h"

namespace Tandrel {

void GameElementAssetLoaderConfig::UpdateDataWithGameWordsDirectory(const GameWordsDirectory* directory) {
  if (directory) Instance().colorDirectory = directory->colors();
}

namespace GameElementAssetLoader {

namespace {

/// Recordings stay for the whole run, so each is fetched only once.
struct FetchedClips : std::map<std::string, Ref<AudioClip>> {};

Task<Ref<AudioClip>> FetchFromService(AudioAssetLoaderType service, AssetKey key, std::string phrase) {
  Ref<AudioClip>& clip = RunState<FetchedClips>()[key.ToString()];
  if (clip) co_return clip;
  if (service == AudioAssetLoaderType::AudioCat) {
    const std::string region = LocalizationSettings::nonLocalizedFallbackDialect().completeTag();
    clip = co_await AudioCat::FetchAudioAsync(key, region);
  } else {
    clip =
        (co_await Speech::TextToSpeech::SynthesizeSpeechAsync(phrase, key.keyEvent)).value.value_or(nullptr);
  }
  co_return clip;
}

Task<bool> FetchAudio(GameElementRef element, AssetKey key, std::string phrase) {
  AudioAssetLoaderType source = GameElementAssetLoaderConfig::Instance().audioAssetLoaderType;
  try {
    if (source == AudioAssetLoaderType::ByAddress) {
      element->audio = nullptr;
      key.keySet = "wordaudios";
      element->audio = TryFindClip(Localize(key, LocalizationType::NonLocalizedFallback));
      if (element->audio || Settings::Get("speech-address").empty()) co_return bool(element->audio);
      source = AudioAssetLoaderType::TextToSpeech;
    }
    const Ref<AudioClip> clip = co_await FetchFromService(source, key, phrase);
    if (clip) element->audio = clip;
    co_return bool(clip);
  } catch (const Error&) {
    co_return false;
  }
}

}  // namespace

Task<bool> FetchAudioAsync(GameElementRef element, const GameWord& word, GameWordType type) {
  const AssetKey key{type == GameWordType::Nonsense ? "gamewords-nonsense" : "gamewords", word.key, 1};
  return FetchAudio(std::move(element), key, word.asInPhrase.empty() ? word.key : word.asInPhrase);
}

Task<bool> FetchImageAsync(GameElementRef element, std::string key) {
  const Color* color = GameElementAssetLoaderConfig::Instance().colorDirectory.Find(key);
  const AssetKey shown{"targetimages", color ? "color_box" : key, 1};
  try {
    element->SetImage(PictureAt(Localize(shown, LocalizationType::NonLocalizedFallbackRegionalLanguage)));
  } catch (const Error&) {
    element->SetImage(nullptr);
  }
  if (color) element->imageColor = *color;
  co_return bool(element->image);
}

Task<bool> FetchMediaAsync(GameElementRef element, const GameWord* word, SearchParameter media,
                           GameWordType type) {
  if (media.hasImage && !co_await FetchImageAsync(element, word->key)) co_return false;
  co_return !media.hasAudio || co_await FetchAudioAsync(element, *word, type);
}

}  // namespace GameElementAssetLoader
}  // namespace Tandrel
