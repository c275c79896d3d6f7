#include "minigame/models/words/GameWordsDirectorySource.h"

#include "app-frame/localisation/LocalizationSettings.h"
#include "engine/data/Format.h"
#include "engine/device/ContentTable.h"
#include "literacy/words/Words.h"
#include "minigame/models/words/GameElementAssetLoader.h"

namespace Tandrel {

using enum LocalizationType;

static const AssetOf<GameWordsDirectoryByAddressSource> gameWords(
    "game words", [](GameWordsDirectoryByAddressSource& words) {
      words.onLoadedGameWordsDirectory +=
          {&words, GameElementAssetLoaderConfig::UpdateDataWithGameWordsDirectory};
    });
static const AssetOf<NonsenseGameWordsByAddressDatabase> nonsenseWords("nonsense words");

GameWordsDirectorySource OwnGameWords() { return gameWords; }
GameWordsDirectorySource OwnNonsenseWords() { return nonsenseWords; }

static std::string AddressOrFallback(const std::string& root, LocalizationType wanted,
                                     LocalizationType fallback) {
  const std::string address = Localize(root, wanted);
  return ContentTable::Current().FileAt(address, ".json").empty() ? Localize(root, fallback) : address;
}

static void ReportWhatIsMissing(const GameWordsDirectory& directory) {
  const auto report = [](const char* section) {
    Log::Error(Format("Game Words Database does not contain {0} data.", section));
    Log::Warning(
        Format("Temporarily initializing {0}. This will not work on actual build in the future.", section));
  };
  if (!directory.hasGPCGrouping()) report("GPC Grouping");
  if (!directory.hasFirstSoundAnalysis()) report("First Sound Analysis");
}

Task<> GameWordsDirectoryByAddressSource::LoadAsync() {
  if (!_data) {
    Guard(name(), [this] { _data = WordsAt(address()); });
    if (_data) ReportWhatIsMissing(*_data);
  }
  onLoadedGameWordsDirectory(_data);
  co_return;
}

std::string GameWordsDirectoryByAddressSource::address() const {
  const std::string root = version == 1 ? "gamewords" : Format("gamewords.{0}", version.value());
  return AddressOrFallback(root, LocalizeByDialect, NonLocalizedFallback);
}

std::string NonsenseGameWordsByAddressDatabase::address() const {
  return AddressOrFallback("nonsense-gamewords", LocalizeByPrimaryLanguage,
                           NonLocalizedFallbackPrimaryLanguage);
}

std::string GameWordsDirectoryRemoteAssetSource::fileName() const {
  return Localize("gamewords", LocalizeByDialect, '_');
}

void GameWordsDirectoryRemoteAssetSource::OnPostLoad() {
  ReportWhatIsMissing(value());
  onLoadedGameWordsDirectory(data());
}

std::string NonsenseGameWordsDirectoryRemoteAssetSource::fileName() const {
  return Localize("nonsense-gamewords", LocalizeByDialect, '_');
}

}  // namespace Tandrel
