#pragma once

#include "app-frame/catalogue/AssetKey.h"
#include "literacy/phonics/GPCText.h"
#include "literacy/phonics/LetterKey.h"

namespace Zelmor {
class ContentRecord;
}

namespace TandrelDatabase {

namespace Narrative {

/// How a line of a story differs from a plain one: applause, an optional line or a choice follows it, or its
/// recording is drawn from a set.
struct Variant {
  NESTED_NAMED_ENUM(Type, Applause = 1, Optional, Choice, RandomSet, RandomSetWithApplause)

  Type type = Type::Applause;
  AssetKey optionalAudioKey;                  ///< Used by Optional.
  AssetKey choice1AudioKey, choice2AudioKey;  ///< Used by Choice.

  bool isSet() const { return type == Type::RandomSet || type == Type::RandomSetWithApplause; }
  void Describe(ContentRecord& record);
};

/// One spoken line of a story.
struct Content {
  NESTED_NAMED_ENUM(Voice, Main, Second, Third, Fourth)

  AssetKey audioKey;
  Voice voice = Voice::Main;
  std::optional<Variant> variant;

  /// Every recording that the line may play. For a random set these are the versions from 1 to that of
  /// `audioKey`.
  std::vector<AssetKey> GetAssetKeys() const;
  void Describe(ContentRecord& record);
};

/// Walks through the lines of a story, beginning before the first.
class ContentEnumerator {
 public:
  explicit ContentEnumerator(std::vector<Content> contents) : _contents(std::move(contents)) {}

  bool hasNext() const { return _position + 1 < int(_contents.size()); }
  bool isFirst() const { return _position == 0; }
  const Content& current() const;
  /// Advances, and returns false when it has passed the last line.
  bool MoveNext() { return ++_position < int(_contents.size()); }
  void Reset() { _position = -1; }

 private:
  std::vector<Content> _contents;
  int _position = -1;
};

/// What is shown while the story is told.
struct Selection {
  NESTED_NAMED_ENUM(Type, Default, Lumaglyph, LumaglyphCharacterIntro, LetterIntro)

  Type type = Type::Default;
  GPCText gPCText;                           ///< Used by Lumaglyph.
  PhonemeKey phonemeKey = PhonemeKey::NONE;  ///< Used by LumaglyphCharacterIntro.
  LetterKey letterKey = LetterKey::NONE;     ///< Used by LetterIntro.

  void Describe(ContentRecord& record);
};

}  // namespace Narrative
}  // namespace TandrelDatabase
