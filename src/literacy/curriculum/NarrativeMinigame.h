#pragma once

#include <variant>

#include "app-frame/catalogue/AssetKey.h"
#include "literacy/curriculum/MinigameSelection.h"
#include "literacy/phonics/GPCText.h"
#include "literacy/phonics/LetterKey.h"

namespace Zelmor {
class ContentRecord;
}

namespace TandrelDatabase {

namespace NarrativeMinigame {

/// A word, letter, character or GPC to choose, and the recording that says it.
template <class T>
struct ContentTarget {
  T element{};
  AssetKey audioKey;

  void Describe(ContentRecord& record);
};

/// One round: what is to be found, and what is shown beside it.
template <class T>
struct Content {
  ContentTarget<T> target;
  std::vector<ContentTarget<T>> decoys;

  void Describe(ContentRecord& record);
};

/// A word that is built GPC by GPC, with one round for each.
struct GPCSequence {
  std::vector<Content<GPC>> subContents;
  AssetKey completedAudioKey;

  void Describe(ContentRecord& record);
};

/// All rounds of a narrative minigame. Its LiteracyContentType decides which alternative holds them.
using ContentSet = std::variant<std::vector<Content<GPCText>>, std::vector<Content<LetterKey>>,
                                std::vector<Content<PhonemeKey>>, std::vector<GPCSequence>>;

void Describe(ContentRecord& record, NarrativeMinigameSelection minigame, ContentSet& contents);
std::vector<AssetKey> GetAssetKeys(const ContentSet& contents);

}  // namespace NarrativeMinigame
}  // namespace TandrelDatabase
