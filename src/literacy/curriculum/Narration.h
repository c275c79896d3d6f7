#pragma once

#include "literacy/ContentNode.h"
#include "literacy/catalogue/AssetKey.h"
#include "literacy/phonics/GPCText.h"
#include "literacy/phonics/LetterKey.h"

namespace TandrelDatabase {

/// The recording that the text names; any other text names none.
AssetKey ReadAssetKey(const ContentNode& json);

namespace Narrative {

/// One spoken line of a story, and what may follow it.
struct Content {
  NESTED_NAMED_ENUM(Voice, Main, Second, Third, Fourth)
  NESTED_NAMED_ENUM(Variant, Undefined, Applause, Optional, Choice, RandomSet, RandomSetWithApplause)

  AssetKey audioKey;
  Voice voice = Voice::Main;
  Variant variant = Variant::Undefined;  ///< Undefined: the line alone.
  AssetKey optionalAudioKey;
  AssetKey choice1AudioKey, choice2AudioKey;

  Content() = default;
  explicit Content(const ContentNode& json);

  /// Every recording that the line may play. That of a random set tells by its version how many there are.
  std::vector<AssetKey> GetAssetKeys() const;
};

/// The lines of an array; one that doesn't read is logged and left out.
std::vector<Content> ReadContents(const ContentNode& json);

/// What is shown while the story is told.
struct Selection {
  NESTED_NAMED_ENUM(Type, Default, Lumaglyph, LumaglyphCharacterIntro, LetterIntro)

  Type type = Type::Default;
  GPCText gPCText;                           ///< Of Lumaglyph.
  PhonemeKey phonemeKey = PhonemeKey::NONE;  ///< Of LumaglyphCharacterIntro.
  LetterKey letterKey = LetterKey::NONE;     ///< Of LetterIntro.

  Selection() = default;
  explicit Selection(const ContentNode& json);
};

}  // namespace Narrative
}  // namespace TandrelDatabase
