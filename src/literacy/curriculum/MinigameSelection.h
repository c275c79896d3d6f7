#pragma once

#include "engine/data/EnumNames.h"
#include "foundation/Names.h"

namespace TandrelDatabase {

/// The minigames that teach reading. They are grouped by ActivityType, and `GetActivityType` relies on this
/// order.
NAMED_ENUM(MinigameSelection, Undefined, WordPaintball, PicturePicker, WordPicker, WordSnap, RezivurArazide,
           DorezEdova, Pinball, LetterFishing, WordBuilder, LumaglyphBuilder, LetterQuest, CharacterPaintball,
           CharacterSearch, CharacterFingerDance, RoomTidy, SoundPicker, SoundSearch, LetterPaintball,
           LetterFingerDance)

/// The minigames whose rounds the curriculum writes out.
NAMED_ENUM(NarrativeMinigameSelection, Undefined, CharacterPaintball, CharacterSearch, SoundPicker,
           LetterPaintball, WordPicker, WordBuilder)

/// The minigames played for fun alone.
NAMED_ENUM(NonLiteracyMinigameSelection, Undefined, Fishing, RabbitRun, FunRezivurArazide, PictureSnap,
           FunDorezEdova, FingerDance, Rizi, FunPaintball, FunPinball, ZiduZezudor, SuperSearch, FunDOva)

NAMED_ENUM(ActivityType, Undefined, Reading, Spelling, Listening, LumaglyphCharacterFamiliarization,
           LetterFamiliarization)

NAMED_ENUM(LiteracyContentType, Undefined, GameWords, LumaglyphCharacters, Letters, GPCSequence)

ActivityType GetActivityType(MinigameSelection minigame);
ActivityType GetActivityType(std::string_view minigame);
LiteracyContentType GetLiteracyContentType(MinigameSelection minigame);
LiteracyContentType GetLiteracyContentType(NarrativeMinigameSelection minigame);

}  // namespace TandrelDatabase
