#pragma once

#include "app-frame/catalogue/AssetKey.h"
#include "literacy/phonics/GPCText.h"
#include "literacy/phonics/LetterKey.h"

namespace Zelmor {
class ContentRecord;
}

namespace TandrelDatabase {

namespace Narrative {

/// What may follow a line of a story, or which recordings it chooses from.
struct Variant {
  NESTED_NAMED_ENUM(Type, Applause = 1, Optional, Choice, RandomSet, RandomSetWithApplause)

  Type type = Type::Applause;
  AssetKey optionalAudioKey;                  ///< Of Optional.
  AssetKey choice1AudioKey, choice2AudioKey;  ///< Of Choice.

  bool isSet() const { return type == Type::RandomSet || type == Type::RandomSetWithApplause; }
  void Describe(ContentRecord& record);
};

/// One spoken line of a story.
struct Content {
  NESTED_NAMED_ENUM(Voice, Main, Second, Third, Fourth)

  AssetKey audioKey;
  Voice voice = Voice::Main;
  std::optional<Variant> variant;

  /// Every recording that the line may play. That of a random set tells by its version how many there are.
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
  /// Whether there is a line at the new place.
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
  GPCText gPCText;                           ///< Of Lumaglyph.
  PhonemeKey phonemeKey = PhonemeKey::NONE;  ///< Of LumaglyphCharacterIntro.
  LetterKey letterKey = LetterKey::NONE;     ///< Of LetterIntro.

  void Describe(ContentRecord& record);
};

}  // namespace Narrative
}  // namespace TandrelDatabase
