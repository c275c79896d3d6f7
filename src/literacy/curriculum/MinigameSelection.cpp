/*
 * Sorts minigames by the skill they practise and derives from that the kind of content they need.
 * Curriculum minigames go through their activity type, while narrative ones are mapped one by one.
 */
#include "literacy/curriculum/MinigameSelection.h"

#include "engine/core/Error.h"

namespace TandrelDatabase {

ActivityType GetActivityType(MinigameSelection minigame) {
  using enum MinigameSelection;
  // Each bound below is the last minigame of its group and relies on the tests before it.
  // WordBuilder, 9, lies above Pinball, 7, but not above LetterQuest, 11, so it is Spelling. A
  // minigame added at the end of a group must become the new bound.
  if (minigame <= Undefined || minigame > LetterFingerDance)
    throw NotSupportedError("Unhandled Minigame Selection Type");
  if (minigame <= Pinball) return ActivityType::Reading;
  if (minigame <= LetterQuest) return ActivityType::Spelling;
  if (minigame <= CharacterFingerDance) return ActivityType::LumaglyphCharacterFamiliarization;
  if (minigame <= SoundSearch) return ActivityType::Listening;
  return ActivityType::LetterFamiliarization;
}

ActivityType GetActivityType(std::string_view minigame) {
  // An unknown name becomes Undefined, which the other overload refuses with a NotSupportedError.
  return GetActivityType(
      EnumNames<MinigameSelection>::Parse(minigame).value_or(MinigameSelection::Undefined));
}

LiteracyContentType GetLiteracyContentType(MinigameSelection minigame) {
  switch (GetActivityType(minigame)) {
    case ActivityType::Reading:
    case ActivityType::Spelling: return LiteracyContentType::GameWords;
    case ActivityType::LetterFamiliarization: return LiteracyContentType::Letters;
    // Reached by Listening and LumaglyphCharacterFamiliarization.
    default: return LiteracyContentType::LumaglyphCharacters;
  }
}

LiteracyContentType GetLiteracyContentType(NarrativeMinigameSelection minigame) {
  switch (minigame) {
    using enum NarrativeMinigameSelection;
    case CharacterPaintball:
    case CharacterSearch:
    case SoundPicker: return LiteracyContentType::LumaglyphCharacters;
    case LetterPaintball: return LiteracyContentType::Letters;
    case WordPicker: return LiteracyContentType::GameWords;
    // Differs from the WordBuilder of MinigameSelection, which gets GameWords.
    case WordBuilder: return LiteracyContentType::GPCSequence;
    default: throw NotSupportedError("Unhandled Narrative Minigame selection type!");
  }
}

}  // namespace TandrelDatabase
