/*
 * Reads and writes the spoken lines of a story with their variants, lists the recordings a line
 * may need, and steps through the lines. What is shown during the story is described here too. In
 * variants and selections the type is handled first, because it decides which other fields belong
 * to the record.
 */
#include "literacy/curriculum/Narration.h"

#include "foundation/json/ContentRecord.h"

namespace TandrelDatabase::Narrative {

void Variant::Describe(ContentRecord& record) {
  record.Need("type", type, "Unhandled Variant Type", "Unhandled Variant Type");
  if (type == Type::Optional) record("optional_audio_key", optionalAudioKey);
  if (type == Type::Choice) {
    record("choice_1_audio_key", choice1AudioKey);
    record("choice_2_audio_key", choice2AudioKey);
  }
}

void Content::Describe(ContentRecord& record) {
  record("audio_key", audioKey);
  record("voice", voice);
  // A plain line writes no variant, but reading must always look for one.
  if (variant || record.isReading()) record("variant", variant);
  // For a set, the version in the key is the number of recordings, hence the limit; other lines
  // may have any version.
  record.Check(!variant || !variant->isSet() || audioKey.version < 100, "A set has at most 99 recordings");
}

std::vector<AssetKey> Content::GetAssetKeys() const {
  // A line without a variant needs the same as one with applause: just its own recording.
  const Variant::Type type = variant ? variant->type : Variant::Type::Applause;
  if (type == Variant::Type::Applause) return {audioKey};
  if (type == Variant::Type::Optional) return {audioKey, variant->optionalAudioKey};
  if (type == Variant::Type::Choice) return {audioKey, variant->choice1AudioKey, variant->choice2AudioKey};
  // Only the two random sets are left here. A key with version 3 yields versions 1, 2 and 3;
  // version 0 yields none.
  std::vector<AssetKey> set;
  for (int version = 1; version <= audioKey.version; ++version) {
    set.push_back({audioKey.keySet, audioKey.keyEvent, version});
  }
  return set;
}

// Throws until the first `MoveNext`, as the position starts at -1, and again once the last line
// has been passed.
const Content& ContentEnumerator::current() const {
  if (_position >= 0 && _position < int(_contents.size())) return _contents[size_t(_position)];
  throw OutOfRangeError("The story has no line here");
}

/// Reads or writes a letter or sound that is introduced. A number without a name is refused.
template <NamedEnum Key>
static void DescribeKey(ContentRecord& record, const char* name, Key& key) {
  record(name, key);
  record.Check(Contains(EnumNames<Key>::All(), key), "There is no such letter or sound");
}

void Selection::Describe(ContentRecord& record) {
  record("narrative_selection_type", type);
  switch (type) {
    case Type::Default: break;
    case Type::Lumaglyph: return record("lumaglyph", gPCText);
    case Type::LumaglyphCharacterIntro: return DescribeKey(record, "phoneme_key", phonemeKey);
    case Type::LetterIntro: return DescribeKey(record, "letter_key", letterKey);
    // Reached by a number that matches none of the four types, and the check then always fails.
    default: record.Check(false, "Unhandled Narrative Selection Type");
  }
}

}  // namespace TandrelDatabase::Narrative
