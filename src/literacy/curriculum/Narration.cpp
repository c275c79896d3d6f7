#include "literacy/curriculum/Narration.h"

#include "engine/core/Log.h"

namespace TandrelDatabase {

AssetKey ReadAssetKey(const ContentNode& json) {
  return AssetKey::TryParse(json.text()).value_or(AssetKey());
}

namespace Narrative {

Content::Content(const ContentNode& json)
    : audioKey(ReadAssetKey(json["audio_key"])), voice(json["voice"].value(Voice::Main)) {
  const ContentNode variantNode = json["variant"];
  if (!variantNode) return;
  variant = variantNode["type"].value<Variant>("Unhandled Variant Type");
  optionalAudioKey = ReadAssetKey(variantNode["optional_audio_key"]);
  choice1AudioKey = ReadAssetKey(variantNode["choice_1_audio_key"]);
  choice2AudioKey = ReadAssetKey(variantNode["choice_2_audio_key"]);
  const bool isSet = variant == Variant::RandomSet || variant == Variant::RandomSetWithApplause;
  if (isSet && (audioKey.version < 1 || audioKey.version > 99)) json.Fail("A set has 1 to 99 recordings");
}

std::vector<AssetKey> Content::GetAssetKeys() const {
  switch (variant) {
    case Variant::Optional: return {audioKey, optionalAudioKey};
    case Variant::Choice: return {audioKey, choice1AudioKey, choice2AudioKey};
    case Variant::RandomSet:
    case Variant::RandomSetWithApplause: {
      std::vector<AssetKey> set;
      for (int version = 1; version <= audioKey.version; ++version) {
        set.push_back({audioKey.keySet, audioKey.keyEvent, version});
      }
      return set;
    }
    default: return {audioKey};
  }
}

std::vector<Content> ReadContents(const ContentNode& json) {
  std::vector<Content> contents;
  json.ForEach([&](const ContentNode& line) { Guard("Curriculum", [&] { contents.emplace_back(line); }); });
  return contents;
}

Selection::Selection(const ContentNode& json)
    : type(json["narrative_selection_type"].value(Type::Default)),
      gPCText(GPCText::Parse(json["lumaglyph"].text())),
      phonemeKey(json["phoneme_key"].value(PhonemeKey::NONE)),
      letterKey(json["letter_key"].value(LetterKey::NONE)) {}

}  // namespace Narrative
}  // namespace TandrelDatabase
