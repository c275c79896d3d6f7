#pragma once

#include <variant>

#include "literacy/curriculum/MinigameSelection.h"
#include "literacy/curriculum/Narration.h"

namespace TandrelDatabase::NarrativeMinigame {

/// A word, letter, character or piece of a word to choose, and the recording that says it.
template <class T>
struct ContentTarget {
  T element{};
  AssetKey audioKey;
};

/// One round: what is to be found, and what is shown beside it.
template <class T>
struct Content {
  ContentTarget<T> target;
  std::vector<ContentTarget<T>> decoys;
};

/// A word that is built piece by piece.
struct GPCSequence {
  std::vector<Content<GPC>> subContents;
  AssetKey completedAudioKey;
};

/// All rounds of a minigame; what they are made of goes by the minigame.
using ContentSet = std::variant<std::vector<Content<GPCText>>, std::vector<Content<LetterKey>>,
                                std::vector<Content<PhonemeKey>>, std::vector<GPCSequence>>;

ContentSet ReadContentSet(const ContentNode& json, NarrativeMinigameSelection minigame);
std::vector<AssetKey> GetAssetKeys(const ContentSet& contents);

}  // namespace TandrelDatabase::NarrativeMinigame
