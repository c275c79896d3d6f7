#include "literacy/words/Words.h"

#include "app-frame/audio/LoadableVOXAudioEvent.h"
#include "app-frame/localisation/LocalizationSettings.h"
#include "engine/core/App.h"
#include "engine/device/ContentTable.h"
#include "engine/device/Files.h"

namespace TandrelDatabase {

const GameWordsDirectory& Words() {
  struct Own : GameWordsDirectory {
    Own() : GameWordsDirectory(Load(ReadFile(file()))) {}
    static std::string file() {
      const std::string address = Localize("gamewords", LocalizationType::NonLocalizedFallback);
      return ContentTable::Current().FileAt(address, ".json");
    }
  };
  return RunState<Own>();
}

PictureRef PictureOf(const GameWord& word) {
  const AssetKey key{"targetimages", word.key, 1};
  return PictureAt(Localize(key, LocalizationType::NonLocalizedFallbackRegionalLanguage));
}

Ref<VOXAudioEvent> VoiceOf(const GameWord& word) {
  return Tandrel::FindVoice(AssetKey{"wordaudios", word.key, 1}.ToString());
}

}  // namespace TandrelDatabase
