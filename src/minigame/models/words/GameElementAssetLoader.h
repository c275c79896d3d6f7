#pragma once

#include "engine/data/OrderedMap.h"
#include "foundation/tools/ScriptableConfigBase.h"
#include "minigame/models/rounds/GameElement.h"
#include "minigame/models/words/GameWordsSearchQuery.h"
#include "minigame/models/words/IGameWordsDirectorySource.h"

namespace Tandrel {

enum class AudioAssetLoaderType { ByAddress, AudioCat, TextToSpeech };

/// Says where the recordings of words come from, and which words are shown as a colour. By address, a word
/// without a recording is spoken by the speech service, if the settings name one.
class GameElementAssetLoaderConfig : public ScriptableConfigBase<GameElementAssetLoaderConfig> {
 public:
  AudioAssetLoaderType audioAssetLoaderType = AudioAssetLoaderType::ByAddress;
  OrderedMap<std::string, Color> colorDirectory;

  using ScriptableConfigBase::Instance;
  static void UpdateDataWithGameWordsDirectory(const GameWordsDirectory* directory);
};

/// These give an element its word's recording and picture. Each returns whether that could be loaded, and
/// never throws.
namespace GameElementAssetLoader {

Task<bool> FetchAudioAsync(GameElementRef element, const GameWord& word,
                           GameWordType type = GameWordType::GameWords);
Task<bool> FetchImageAsync(GameElementRef element, std::string key);
/// Fetches the picture, then the recording, as far as `media` asks for them. The word must outlive the task,
/// as a directory's words do.
Task<bool> FetchMediaAsync(GameElementRef element, const GameWord* word, SearchParameter media,
                           GameWordType type = GameWordType::GameWords);

}  // namespace GameElementAssetLoader
}  // namespace Tandrel
