#include "literacy/curriculum/NarrativeMinigame.h"

#include "foundation/json/ContentRecord.h"

namespace TandrelDatabase::NarrativeMinigame {

template <class T>
void ContentTarget<T>::Describe(ContentRecord& record) {
  if constexpr (NamedEnum<T>) {
    if (record.isReading()) element = T::NONE;  // a PhonemeKey would default to MISSING
  }
  record("element", element);
  record("audio_key", audioKey);
}

template <class T>
void Content<T>::Describe(ContentRecord& record) {
  record("target", target);
  record("decoys", decoys);
}

void GPCSequence::Describe(ContentRecord& record) {
  record("sub_contents", subContents);
  record("completed_audio_key", completedAudioKey);
  record.Check(!subContents.empty(), "A word needs its pieces");
}

namespace {

ContentSet EmptySet(NarrativeMinigameSelection minigame) {
  switch (GetLiteracyContentType(minigame)) {
    case LiteracyContentType::GameWords: return std::vector<Content<GPCText>>();
    case LiteracyContentType::Letters: return std::vector<Content<LetterKey>>();
    case LiteracyContentType::LumaglyphCharacters: return std::vector<Content<PhonemeKey>>();
    default: return std::vector<GPCSequence>();
  }
}

template <class T>
void Collect(const Content<T>& content, std::vector<AssetKey>& keys) {
  keys.push_back(content.target.audioKey);
  for (const ContentTarget<T>& decoy : content.decoys) keys.push_back(decoy.audioKey);
}

void Collect(const GPCSequence& sequence, std::vector<AssetKey>& keys) {
  for (const Content<GPC>& content : sequence.subContents) Collect(content, keys);
  keys.push_back(sequence.completedAudioKey);
}

}  // namespace

void Describe(ContentRecord& record, NarrativeMinigameSelection minigame, ContentSet& contents) {
  if (record.isReading()) contents = EmptySet(minigame);
  std::visit([&](auto& rounds) { record("contents", rounds); }, contents);
}

std::vector<AssetKey> GetAssetKeys(const ContentSet& contents) {
  std::vector<AssetKey> keys;
  std::visit(
      [&](const auto& rounds) {
        for (const auto& round : rounds) Collect(round, keys);
      },
      contents);
  return keys;
}

}  // namespace TandrelDatabase::NarrativeMinigame
