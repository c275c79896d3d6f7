#include "literacy/curriculum/NarrativeMinigame.h"

namespace TandrelDatabase::NarrativeMinigame {

namespace {

void Read(const ContentNode& json, GPCText& element) { element = GPCText::Parse(json.text()); }
void Read(const ContentNode& json, GPC& element) { element = GPC::Parse(json.text()); }
template <NamedEnum T>
void Read(const ContentNode& json, T& element) {
  element = json.value(T::NONE);
}

template <class T>
ContentTarget<T> ReadTarget(const ContentNode& json) {
  ContentTarget<T> target{.audioKey = ReadAssetKey(json["audio_key"])};
  Read(json["element"], target.element);
  return target;
}

template <class T>
Content<T> ReadContent(const ContentNode& json) {
  return {ReadTarget<T>(json.Need("target")), json["decoys"].list(&ReadTarget<T>)};
}

GPCSequence ReadSequence(const ContentNode& json) {
  return {json.Need("sub_contents").list(&ReadContent<GPC>), ReadAssetKey(json["completed_audio_key"])};
}

void Collect(const GPCSequence& sequence, std::vector<AssetKey>& keys);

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

ContentSet ReadContentSet(const ContentNode& json, NarrativeMinigameSelection minigame) {
  switch (GetLiteracyContentType(minigame)) {
    case LiteracyContentType::GameWords: return json.list(&ReadContent<GPCText>);
    case LiteracyContentType::Letters: return json.list(&ReadContent<LetterKey>);
    case LiteracyContentType::LumaglyphCharacters: return json.list(&ReadContent<PhonemeKey>);
    default: return json.list(&ReadSequence);
  }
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
