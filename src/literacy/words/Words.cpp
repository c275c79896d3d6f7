#include "literacy/words/Words.h"

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/localisation/LocalizationSettings.h"
#include "engine/core/App.h"
#include "engine/device/ContentTable.h"
#include "engine/device/Files.h"

namespace TandrelDatabase {

const GameWordsDirectory* WordsAt(const std::string& address) {
  auto& read = RunState<std::map<std::string, GameWordsDirectory>>();
  if (!read.contains(address)) {
    const std::string file = ContentTable::Current().FileAt(address, ".json");
    if (file.empty()) return nullptr;
    read.emplace(address, GameWordsDirectory::Load(ReadFile(file)));
  }
  return &read.at(address);
}

const GameWordsDirectory& Words() {
  const GameWordsDirectory* own = WordsAt(Localize("gamewords", LocalizationType::NonLocalizedFallback));
  if (!own) throw FileError("The app's words are missing");
  return *own;
}

PictureRef PictureOf(const GameWord& word) {
  const AssetKey key{"targetimages", word.key, 1};
  return PictureAt(Localize(key, LocalizationType::NonLocalizedFallbackRegionalLanguage));
}

Ref<VOXAudioEvent> VoiceOf(const GameWord& word) {
  return Tandrel::FindVoice(AssetKey{"wordaudios", word.key, 1}.ToString());
}

}  // namespace TandrelDatabase
